#pragma once

namespace Brenlix {

/// The folders that Brenlix works with; `ConfigManager::getPath` says where they are.
enum E_PathType : int {
    E_PT_APPLICATION = 1, ///< where the program itself is
    E_PT_APP_PROJECTS = 2,
    E_PT_AUTH = 3, ///< stored credentials
    E_PT_CLIENT_DATA = 4,
    E_PT_CLIENT_TMP = 5,
    E_PT_COOKIES = 6,  ///< cookies and auto-completion of the embedded browser
    E_PT_CURRENT = 7,  ///< the working directory
    E_PT_DATA = 8,     ///< caches of everything downloaded; the user can move it
    E_PT_DOWNLOAD = 9, ///< the user can move it
    E_PT_ENVIRONMENTS = 10,
    E_PT_FONTS = 11,
    E_PT_INSTALLER = 12,
    E_PT_INSTALL_LOCATION = 13, ///< as the installer recorded it, may be empty
    E_PT_KMZ = 14,
    E_PT_LAUNCHER = 15,
    E_PT_LOGS = 16,
    E_PT_MATERIAL_ADDS = 17, ///< textures beside the cached materials
    E_PT_MATERIAL_CACHE = 18,
    E_PT_MODEL_ADDS = 19, ///< textures beside the cached models
    E_PT_MODEL_CACHE = 20,
    E_PT_OBJECTS = 21, ///< geometry of the guides in the 3D view
    E_PT_PROGRAM = 22,
    E_PT_SCRIPTS = 23,
    E_PT_SETTINGS = 24, ///< home of "settings.ini"
    E_PT_SHADER = 25,
    E_PT_STATIC = 26,
    E_PT_SYSTEM_PROGRAMS = 27,
    E_PT_TEXTURES = 28,
    E_PT_TMP = 29,
    E_PT_UPDATE = 30, ///< downloaded program updates
    E_PT_UPDATE_PACKAGES = 31,
    E_PT_UPLOAD = 32, ///< the user can move it
    E_PT_USER_ADDS = 33,
    E_PT_USER_MODELS = 34,
    E_PT_USER_PLOT_IMAGES = 35, ///< background images of floor plans
    E_PT_USER_PROJECTS = 36,
    E_PT_USER_SCREENSHOT = 37, ///< the user can move it
    E_PT_WEB_CACHE = 38
};

enum E_FileSuffixType : int {
    E_FST_PROJECT = 1, ///< project archive
    E_FST_AUTOSAVE = 2
};

} // namespace Brenlix
