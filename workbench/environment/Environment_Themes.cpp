#include "workbench/environment/Environment.h"

#include "globals/progress/StateHandler.h"
#include "rozozodozeri/EnvironmentThemeHandler.h"
#include "rozozodozeri/HeldBackError.h"
#include "workbench/ProgressProcess.h"
#include "workbench/WorkSpace.h"
#include "workbench/WorkSpaceLock.h"
#include "workbench/progressSteps.h"
#include "wrapper/materials/MaterialGenerator.h"

#include <QFileInfo>
#include <algorithm>

namespace Brenlix::WORKBENCH {

namespace {

struct ThemeTexture {
    std::string name;
    BASE::E_TextureType type;
};

/// Nothing when the theme lacks some of them.
std::vector<ThemeTexture> texturesOf(const Theme& theme) {
    const std::optional<std::string> sky = theme.findSky();
    const std::optional<Theme::GroundTextures> ground = theme.findGround();
    if (!sky || !ground) return {};
    std::vector<ThemeTexture> textures{{*sky, BASE::TEXTURES::CUBE},
                                       {ground->diffuse, BASE::TEXTURES::TEXTURE_2D}};
    if (theme.hasNormal) textures.push_back({ground->normal, BASE::TEXTURES::TEXTURE_2D});
    return textures;
}

/// False when the theme lacks some of them. Those of one that isn't seen yet are loaded when it is.
bool preloadTextures(const Theme& theme, bool isSeen) {
    const std::vector<ThemeTexture> textures = texturesOf(theme);
    WRAPPER::MaterialGenerator generator(false);
    for (const ThemeTexture& texture : textures)
        if (isSeen)
            generator.preloadTextures(texture.name, texture.type, texture.type != BASE::TEXTURES::CUBE, true);
    return !textures.empty();
}

/// Whether there is nothing to wait for.
bool isLoaded(const Theme& theme, bool isSeen) {
    const std::vector<ThemeTexture> textures = texturesOf(theme);
    WRAPPER::MaterialGenerator generator(false);
    return !textures.empty() &&
           std::all_of(textures.begin(), textures.end(), [&](const ThemeTexture& texture) {
               return !isSeen || generator.isTextureInCache(texture.name, texture.type);
           });
}

bool download(const Theme& theme) {
    return ROZOZODOZERI::EnvironmentThemeHandler().downloadTheme(theme.id);
}

bool loadWithProgress(const Theme& theme, bool isSeen) {
    StateHandler& progress = *StateHandler::getInstance();
    progress.setProgressStepState(DOWNLOAD_ENVIRONMENT_STEP, ProgressStep::E_PGS_ACTIVE);
    if (!download(theme)) return false;

    constexpr unsigned int SKY_FACES = 6;
    progress.setProgressStepState(LOAD_TEXTURES_STEP, ProgressStep::E_PGS_ACTIVE);
    if (ProgressStep* const step = progress.getActiveStep()) {
        step->setProgressBarSteps(SKY_FACES + (theme.hasNormal ? 2 : 1));
        step->setCurrentProgressBarStep(0);
    }
    if (!preloadTextures(theme, isSeen)) return false;
    progress.setProgressStepState(LOAD_TEXTURES_STEP, ProgressStep::E_PGS_FINISHED);
    return true;
}

} // namespace

void Environment::updateEnvironmentThemes() {
    const auto offered = ROZOZODOZERI::EnvironmentThemeHandler().getAllCachedEnvironments();
    if (offered.empty()) return;
    m_themes.clear();
    for (const auto& [id, theme] : offered)
        m_themes.push_back({id, theme->getName(), QFileInfo(theme->getLocalPath()).fileName(),
                            theme->hasNormal(), theme->getGroundSize(), theme->getBaseSize()});
    Q_EMIT environmentSetOption(E_EO_THEME, m_themeId);
}

QMap<int, QString> Environment::getThemeList() const {
    QMap<int, QString> names;
    for (const Theme& theme : m_themes)
        names.insert(theme.id, theme.name);
    return names;
}

std::optional<Theme> Environment::findTheme(int id) const {
    const auto found =
        std::find_if(m_themes.begin(), m_themes.end(), [id](const Theme& theme) { return theme.id == id; });
    return found == m_themes.end() ? std::nullopt : std::optional(*found);
}

bool Environment::setEnvironmentTheme(const std::string& name) {
    for (const Theme& theme : m_themes)
        if (theme.name.toStdString() == name) return setEnvironmentTheme(theme.id);
    return false;
}

bool Environment::setEnvironmentTheme(int id) {
    const std::optional<Theme> theme = findTheme(id);
    if (!theme) {
        for (const char* const step : {DOWNLOAD_ENVIRONMENT_STEP, LOAD_TEXTURES_STEP})
            StateHandler::getInstance()->setProgressStepState(step, ProgressStep::E_PGS_FINISHED);
        return false;
    }
    if (!loadTheme(*theme)) return false;
    m_themeId = id;
    Q_EMIT environmentSetOption(E_EO_THEME, id);
    updateEnvironmentBehaviour();
    return true;
}

void Environment::restoreEnvironmentTheme(int id) {
    m_themeId = id;
    if (!setEnvironmentTheme(id)) updateEnvironmentBehaviour();
}

bool Environment::loadTheme(const Theme& theme) {
    const bool isSeen = m_forceEnvironmentVisible || m_environmentVisible;
    if (!m_initialized) return download(theme) && preloadTextures(theme, isSeen);

    const SmartPtr<WorkSpace> workspace = WorkSpace::getActiveWorkspace();
    const WorkSpaceLock lock = workspace ? WorkSpaceLock::take(*workspace) : WorkSpaceLock();

    StateHandler& progress = *StateHandler::getInstance();
    std::optional<ProgressProcess> ownProcess;
    if (progress.getProcessName().isEmpty() && !isLoaded(theme, isSeen)) {
        ownProcess.emplace(tr("Umgebung laden"), false, false);
        progress.addProgressStep(DOWNLOAD_ENVIRONMENT_STEP, ProgressStep::E_PGT_TRANSFER,
                                 tr("Umgebung herunterladen."), {}, true, ProgressStep::E_PGS_WAITING);
        progress.addProgressStep(LOAD_TEXTURES_STEP, ProgressStep::E_PGT_STEPS, tr("Texturen laden."), {},
                                 true, ProgressStep::E_PGS_WAITING);
    }
    if (!loadWithProgress(theme, isSeen)) return false;
    if (lock) workspace->getProject()->setDirty(true);
    return true;
}

bool Environment::isThemeAtHand() {
    const ROZOZODOZERI::HeldBackError quiet; // the view asks at every way into the room and out of it
    if (!findTheme(m_themeId)) updateEnvironmentThemes();
    const std::optional<Theme> theme = findTheme(m_themeId);
    return theme && (theme->isDownloaded() || download(*theme));
}

} // namespace Brenlix::WORKBENCH
