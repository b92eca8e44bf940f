#include "globals/options/EnumNames.h"

#include "globals/options/LightTypes.h"

#include <QObject>

namespace Brenlix {

const EnumNames E_ShadingModelNames = {"LAMBERT", "BLINNPHONG", "COOKTORRANCE", "WARD", "SCHLICK"};
const EnumNames E_TextureFilterModeNames = {"POINT", "BILINEAR", "TRILINEAR", "ANISOTROP"};
const EnumNames E_TexturePurposeNames = {"DIFFUSE", "SPECULAR",     "SHININESS",  "DIRT",
                                         "NORMAL",  "BUMP",         "HEIGHT",     "GLOW",
                                         "OPACITY", "TRANSPARANCY", "ANISOTROPY", "TRANSLUCENT"};
const EnumNames E_TextureRepeatModeNames = {"WRAP", "CLAMP", "MIRROR", "BORDER"};
const EnumNames E_TextureTypeNames = {"1D", "2D", "CUBE"};
const EnumNames E_LightTypeNames = {"DIRECTIONAL", "POINT", "SPOT", "AREA", "PROJECTIVE", "FIRE"};
const EnumNames E_LodNames = {"FULL", "LOD_MIN_CUBE"};
const EnumNames E_ObjectFeatureNames = {
    "NORMALMAPPING",     "PARALLAXMAPPING", "ENVIRONMENTMAPPING", "MIRRORING",
    "PROCEDURALTEXTURE", "ANISOTROP",       "TRANSPARENT",        "GLOW",
    "TRANSLUCENT"};

namespace {

EnumNames utf8(const QStringList& texts) {
    EnumNames names;
    for (const QString& text : texts)
        names.push_back(text.toStdString());
    return names;
}

EnumNames translatedIlluminants() {
    QStringList names;
    for (const char* const name : columnOfIlluminants(&Illuminant::name))
        names << QObject::tr(name);
    return utf8(names);
}

EnumNames translatedDaytimes() {
    return utf8({QObject::tr("Benutzerdefiniert"), QObject::tr("Nacht"), QObject::tr("Sonnenaufgang"),
                 QObject::tr("Vormittag"), QObject::tr("Mittag"), QObject::tr("Nachmittag"),
                 QObject::tr("Abend"), QObject::tr("Sonnenuntergang")});
}

EnumNames illuminants = translatedIlluminants();
EnumNames daytimes = translatedDaytimes();

} // namespace

const EnumNames& E_IlluminantTypeNames = illuminants;
const EnumNames& E_DaytimePresetNames = daytimes;

void retranslateEnumNames() {
    illuminants = translatedIlluminants();
    daytimes = translatedDaytimes();
}

int indexOfName(const EnumNames& names, const QString& word) {
    for (size_t i = 0; i < names.size(); ++i)
        if (word.compare(QString::fromStdString(names[i]), Qt::CaseInsensitive) == 0) return int(i);
    return -1;
}

} // namespace Brenlix
