#include "workbench/commands/CreateGroundPlotCmd.h"

#include "globals/files/TextureFiles.h"
#include "globals/sceneNames.h"
#include "globals/settings/ConfigManager.h"
#include "wrapper/picking/BackwardMapping.h"

#include <QDir>
#include <QImage>
#include <algorithm>

namespace Brenlix::COMMANDS {

CreateGroundPlotCmd::CreateGroundPlotCmd(bool create, const std::string& fileName, unsigned int, unsigned int)
    : GroundPlotCmd(false), m_old(m_plot.read()) {
    if (create && !fileName.empty()) {
        m_valid = m_plot.isValid() && fitImage(fileName);
        if (m_valid) setText(QObject::tr("Lege Hintergrundbild auf der Konstruktionsfläche."));
    } else {
        m_valid = !m_old.fileName.empty();
        if (m_valid) setText(QObject::tr("Lösche Hintergrundbild von der Konstruktionsfläche."));
    }
}

bool CreateGroundPlotCmd::fitImage(const std::string& fileName) {
    const QDir userImages(ConfigManager::getPath(E_PT_USER_PLOT_IMAGES));
    const QImage image(userImages.absoluteFilePath(QString::fromStdString(fileName)));
    if (image.isNull() || !TextureFiles::exists(TEXTURE_GROUP, fileName)) return false;
    const BASE::Vector2 view = WRAPPER::BackwardMapping::getInstance()->getCameraOrthoSize();
    if (view.x() < 0) return false;

    const auto width = static_cast<float>(image.width()), height = static_cast<float>(image.height());
    BASE::Vector2 scale(width / std::max(width, height), height / std::max(width, height));
    const BASE::Vector2 area = m_plot.getAreaSize();
    if (area.x() > 0 && area.y() > 0 && (area.x() > view.x() || area.y() > view.y())) {
        const float visible = std::min(view.x(), view.y());
        scale = BASE::Vector2(scale.x() * visible / area.x(), scale.y() * visible / area.y());
    }
    m_new.fileName = fileName;
    m_new.scale = scale;
    return true;
}

void CreateGroundPlotCmd::apply(Side side) {
    const GroundPlot::Placement& placement = side == Side::POST ? m_new : m_old;
    if (m_plot.show(placement))
        Q_EMIT groundPlotOptionChanged(E_GPO_IMAGE, QString::fromStdString(placement.fileName));
}

} // namespace Brenlix::COMMANDS
