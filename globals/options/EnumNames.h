#pragma once

#include <QString>
#include <string>
#include <vector>

namespace Brenlix {

/// The names of an enumeration's values in ascending order, as UTF-8.
using EnumNames = std::vector<std::string>;

// The words of the files. Entry v - 1 names value v; a value 0 means "not set" and has no name.
extern const EnumNames E_ShadingModelNames;
extern const EnumNames E_TextureFilterModeNames;
extern const EnumNames E_TexturePurposeNames;
extern const EnumNames E_TextureRepeatModeNames;
extern const EnumNames E_TextureTypeNames;
extern const EnumNames E_LightTypeNames;
extern const EnumNames E_LodNames;
extern const EnumNames E_ObjectFeatureNames; ///< a set of bits: entry i names 1 << i

// What the user reads, in the language of the moment. Entry v names value v.
extern const EnumNames& E_IlluminantTypeNames;
extern const EnumNames& E_DaytimePresetNames;

/// Fills the tables that the user reads again; to be called after a change of language.
void retranslateEnumNames();

/// Where a word from a file stands in its table, whatever its letter case; -1 when it is none of them.
int indexOfName(const EnumNames& names, const QString& word);

} // namespace Brenlix
