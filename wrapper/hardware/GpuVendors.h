#pragma once

#include <OgreRenderSystemCapabilities.h>

namespace Brenlix::WRAPPER {

struct GpuVendor {
    Ogre::GPUVendor id;
    const char* token; ///< goes into the hardware hash, which the user's settings keep
    const char* name;  ///< for the user
};

constexpr GpuVendor GPU_VENDORS[] = {
    {Ogre::GPU_UNKNOWN, "GPU_UNKNOWN", "Unknown"},
    {Ogre::GPU_NVIDIA, "GPU_NVIDIA", "Nvidia"},
    {Ogre::GPU_AMD, "GPU_ATI", "ATI"},
    {Ogre::GPU_INTEL, "GPU_INTEL", "Intel"},
    {Ogre::GPU_IMAGINATION_TECHNOLOGIES, "GPU_IMAGINATION_TECHNOLOGIES", "Imagination Technologies"},
    {Ogre::GPU_APPLE, "GPU_APPLE", "Apple"},
    {Ogre::GPU_NOKIA, "GPU_NOKIA", "Nokia"},
};

/// Null for a vendor without an entry.
inline const GpuVendor* findGpuVendor(Ogre::GPUVendor id) {
    for (const GpuVendor& vendor : GPU_VENDORS)
        if (vendor.id == id) return &vendor;
    return nullptr;
}

} // namespace Brenlix::WRAPPER
