#pragma once

/// The names in the settings that several libraries have to agree on. Other names stand beside their use.
namespace Brenlix {

// The groups that outlive a change of the Qt version.
constexpr const char* APPLICATION_SETTINGS = "Application"; ///< with the pass phrases of stored files
constexpr const char* SERVER_SETTINGS = "Server_Config";
constexpr const char* PATH_SETTINGS = "User_Pathes";
constexpr const char* ENVIRONMENT_SETTINGS = "EnvironmentSettings";

// Of the environment.
constexpr const char* GROUND_VISIBLE = "Ground_Visible";
constexpr const char* ENVIRONMENT_FORCED = "Force_Environment_Visible";

constexpr const char* GRAPHIC_SETTINGS = "GraphicOptions";
constexpr const char* HARDWARE_HASH = "HardwareHash"; ///< of the graphics card that was tested last

// What the test of the graphics card leaves for the program to find, in groups of their own.
constexpr const char* FAILURES = "Failure";
constexpr const char* HARDWARE_TEST = "TestGraphics"; ///< stands there while it runs
constexpr const char* HARDWARE_FINDINGS = "GraphicTest";
constexpr const char* LIMITED_SUPPORT = "LimitedSupport"; ///< "Low" or "Mid"

} // namespace Brenlix
