#include "navigation/NavigationHandler.h"

#include "globals/logging/logging.h"
#include "globals/settings/PresetManager.h"
#include "navigation/FlightNavigation.h"
#include "navigation/SatelliteNavigation.h"
#include "navigation/WalkNavigation.h"

namespace Brenlix::NAVIGATION {

namespace {

double preset(int value) {
    return PresetManager::getPreset(E_PresetValue(value)).toDouble();
}

// The presets of the navigations follow each other in the same order for all of them.

S_NavigationSettings readSettings(E_PresetValue first) {
    S_NavigationSettings settings;
    settings.mouseSensitivity = preset(first);
    settings.wheelSensitivity = preset(first + 1);
    settings.movingStep = preset(first + 2);
    settings.movingTimerPeriod = int(preset(first + 3));
    settings.turningStep = preset(first + 4);
    settings.turningTimerPeriod = int(preset(first + 5));
    return settings;
}

AdjustmentSettings readAdjustment(E_PresetValue first) {
    AdjustmentSettings adjustment;
    adjustment.x = preset(first);
    adjustment.y = preset(first + 1);
    adjustment.z = preset(first + 2);
    adjustment.pitch = preset(first + 3);
    adjustment.yaw = preset(first + 4);
    adjustment.locked = PresetManager::getPreset(E_PresetValue(first + 5)).toBool();
    return adjustment;
}

} // namespace

NavigationHandler* NavigationHandler::s_instance = nullptr;

NavigationHandler* NavigationHandler::getInstance() {
    if (!s_instance) s_instance = new NavigationHandler;
    return s_instance;
}

NavigationHandler::NavigationHandler() {
    S_NavigationSettings satelliteSettings = readSettings(E_PV_SAT_MOUSE_SENSITY);
    satelliteSettings.magnifyWheelStep = preset(E_PV_SAT_MAGNIFY_WHEEL_STEP);
    satelliteSettings.magnifyKeyStep = preset(E_PV_SAT_MAGNIFY_KEY_STEP);
    satelliteSettings.magnifyWheelRapidFactor = preset(E_PV_SAT_MAGNIFY_WHEEL_RAPID_FACTOR);
    satelliteSettings.magnifyKeyRapidFactor = preset(E_PV_SAT_MAGNIFY_KEY_RAPID_FACTOR);
    auto flight = std::make_unique<FlightNavigation>(readSettings(E_PV_FLIGHT_MOUSE_SENSITY));
    auto walk = std::make_unique<WalkNavigation>(readSettings(E_PV_PERS_MOUSE_SENSITY));
    auto satellite = std::make_unique<SatelliteNavigation>(satelliteSettings);
    flight->setMinMaxFov(preset(E_PV_FLIGHT_NAV_FOV_MIN), preset(E_PV_FLIGHT_NAV_FOV_MAX));
    walk->setMinMaxFov(preset(E_PV_PERS_NAV_FOV_MIN), preset(E_PV_PERS_NAV_FOV_MAX));
    satellite->setMinMaxOrthoDimension(preset(E_PV_SAT_NAV_WIDTH_MIN), preset(E_PV_SAT_NAV_WIDTH_MAX),
                                       preset(E_PV_SAT_NAV_HEIGHT_MIN), preset(E_PV_SAT_NAV_HEIGHT_MAX));
    connect(satellite.get(), &Navigation::cameraOrthographicSizeChanged, this,
            &NavigationHandler::handleCameraOrthographicSizeChanged);

    Entry& flightEntry = *find(E_NM_FLIGHT);
    flightEntry.initial = readAdjustment(E_PV_FLIGHT_NAV_X);
    flightEntry.initial.fieldOfView = preset(E_PV_FLIGHT_NAV_FOV);
    flightEntry.navigation = std::move(flight);
    Entry& walkEntry = *find(E_NM_WALK);
    walkEntry.initial = readAdjustment(E_PV_PERS_NAV_X);
    walkEntry.initial.fieldOfView = preset(E_PV_PERS_NAV_FOV);
    walkEntry.navigation = std::move(walk);
    Entry& satelliteEntry = *find(E_NM_SATELLITE);
    satelliteEntry.initial = readAdjustment(E_PV_SAT_NAV_X);
    satelliteEntry.initial.orthographicWidth = preset(E_PV_SAT_NAV_WIDTH);
    satelliteEntry.initial.orthographicHeight = preset(E_PV_SAT_NAV_HEIGHT);
    satelliteEntry.navigation = std::move(satellite);

    for (Entry& entry : m_entries) {
        entry.adjustment = entry.initial;
        entry.navigation->setNavigationCube(preset(E_PV_MIN_CUBE_X), preset(E_PV_MIN_CUBE_Y),
                                            preset(E_PV_MIN_CUBE_Z), preset(E_PV_MAX_CUBE_X),
                                            preset(E_PV_MAX_CUBE_Y), preset(E_PV_MAX_CUBE_Z));
        connect(entry.navigation.get(), &Navigation::cameraPositionChanged, this,
                &NavigationHandler::handleCameraPositionChanged);
    }
}

NavigationHandler::~NavigationHandler() = default;

NavigationHandler::Entry* NavigationHandler::find(E_NavigationMetapher metapher) {
    return metapher >= E_NM_FLIGHT && metapher <= E_NM_SATELLITE ? &m_entries[metapher - E_NM_FLIGHT]
                                                                 : nullptr;
}

NavigationHandler::Entry* NavigationHandler::findCurrent() {
    return m_current ? find(m_current->getMetapher()) : nullptr;
}

Navigation* NavigationHandler::getNavigation(E_NavigationMetapher metapher) const {
    const Entry* const entry = const_cast<NavigationHandler*>(this)->find(metapher);
    return entry ? entry->navigation.get() : nullptr;
}

E_NavigationMetapher NavigationHandler::getCurrentNavigationMetapher() const {
    if (m_current) return m_current->getMetapher();
    logWarning("Could not return a right metapher, because there is no navigation active.");
    return E_NM_NONE;
}

void NavigationHandler::setMetapherActive(E_NavigationMetapher metapher) {
    activate(metapher);
    if (m_current) m_current->activte();
}

void NavigationHandler::activate(E_NavigationMetapher metapher) {
    Entry* const entry = find(metapher);
    if (!entry || entry->navigation.get() == m_current) return;
    if (m_current) {
        m_current->stopNavigation();
        if (!saveCurrNavigationStatus()) logError("Could not save the current navigation status.");
    }
    entry->navigation->resetCamera(entry->adjustment);
    m_current = entry->navigation.get();
    Q_EMIT cameraPositionChanged(m_current->getCameraPosition(), m_current->getMetapher());
}

void NavigationHandler::setFlightNavigationActive() {
    activate(E_NM_FLIGHT);
}
void NavigationHandler::setWalkNavigationActive() {
    activate(E_NM_WALK);
}
void NavigationHandler::setSatelliteNavigationActive() {
    activate(E_NM_SATELLITE);
}

bool NavigationHandler::saveCurrNavigationStatus() {
    Entry* const current = findCurrent();
    if (!current) {
        logWarning("Could not save the current navigation status, because there is no navigation active.");
        return false;
    }
    current->adjustment = m_current->getAdjustmentSettings();
    return true;
}

AdjustmentSettings NavigationHandler::getAdjustment(E_NavigationMetapher metapher) {
    saveCurrNavigationStatus();
    const Entry* const entry = find(metapher);
    return entry ? entry->adjustment : AdjustmentSettings();
}

AdjustmentSettings NavigationHandler::getPreset(E_NavigationMetapher metapher) const {
    const Entry* const entry = const_cast<NavigationHandler*>(this)->find(metapher);
    return entry ? entry->initial : AdjustmentSettings();
}

bool NavigationHandler::setAdjustment(AdjustmentSettings adjustment, E_NavigationMetapher metapher) {
    Entry* const entry = find(metapher);
    if (entry) entry->adjustment = adjustment;
    return entry;
}

void NavigationHandler::resetAll() {
    for (Entry& entry : m_entries)
        if (entry.navigation.get() == m_current)
            m_current->resetCamera(entry.initial);
        else
            entry.adjustment = entry.initial;
}

void NavigationHandler::resetCamera(E_NavigationMetapher metapher) {
    if (const Entry* const entry = find(metapher))
        entry->navigation->resetCamera(entry->initial);
    else
        logWarning("Could not reset camera, because it's null");
}

void NavigationHandler::resetCamera() {
    if (const Entry* const current = findCurrent())
        m_current->resetCamera(current->initial);
    else
        logWarning("Could not reset camera, because there is no navigation active");
}

void NavigationHandler::centerCameraToPoint(double x, double y, double z) {
    if (m_current)
        m_current->centerViewToPoint(x, y, z);
    else
        logWarning("Could not center the camera to the given coordinates, because there is no navigation "
                   "active.");
}

void NavigationHandler::enableNavigation() {
    for (const Entry& entry : m_entries)
        entry.navigation->setEnabled();
}
void NavigationHandler::disableNavigation() {
    for (const Entry& entry : m_entries)
        entry.navigation->setDisabled();
}
void NavigationHandler::initNavigation() {
    if (m_current) m_current->init();
}
void NavigationHandler::releaseNavigation() {
    if (m_current) m_current->release();
}

void NavigationHandler::handleCameraPositionChanged(QVector3D cam_pos) {
    Q_EMIT cameraPositionChanged(cam_pos, m_current ? m_current->getMetapher() : E_NM_NONE);
}
void NavigationHandler::handleCameraOrthographicSizeChanged(QVector2D ortho_size) {
    Q_EMIT cameraOrthographicSizeChanged(ortho_size);
}
void NavigationHandler::handleResized(QSize size) {
    if (m_current) m_current->resized(size);
}

} // namespace Brenlix::NAVIGATION
