#pragma once

#include "model/Object.h"

#include <QString>
#include <gtest/gtest.h>

namespace Brenlix::TESTS {

/// Into the working folder, unless the name is absolute; answers the absolute path.
QString writeFile(const QString& name, const QByteArray& content);
QByteArray readFile(const QString& path);

SmartPtr<MODEL::Object> readModel(const QString& path);
/// Writes the file and reads it; null when it is refused.
SmartPtr<BASE::Geometry> geometryOf(const QString& name, const QByteArray& content);

/// What the conversions of files with this base name have logged since the last call.
QString takeConversionLog(const QString& baseName);

/// The root and its children.
std::vector<SmartPtr<BASE::Geometry>> partsOf(const SmartPtr<BASE::Geometry>& root);

testing::AssertionResult hasBounds(const SmartPtr<BASE::Geometry>& geometry, const BASE::Vector3& min,
                                   const BASE::Vector3& max, float tolerance = 0.01f);

/// Indices in range, finite points, normals of length 1, one texture coordinate and a material everywhere.
testing::AssertionResult isSound(const SmartPtr<BASE::Geometry>& geometry);

/// Of closed meshes; what is inside out counts as negative.
double volumeOf(const SmartPtr<BASE::Geometry>& geometry);
bool normalsFollowTheWinding(const SmartPtr<BASE::Geometry>& geometry);

} // namespace Brenlix::TESTS
