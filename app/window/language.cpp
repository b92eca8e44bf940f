#include "app/window/language.h"

#include "globals/options/EnumNames.h"
#include "globals/settings/ConfigManager.h"

#include <QCoreApplication>
#include <QLocale>
#include <QPointer>
#include <QTranslator>

namespace Brenlix {

void applyLanguage() {
    const bool isGerman = ConfigManager::getInstance()->getPrefferedLang() == "de";
    QLocale::setDefault(isGerman ? QLocale::German : QLocale::English);

    // Our own texts are written in German and Qt's in English: one of the two needs a translation.
    static QPointer<QTranslator> translator;
    delete translator;
    translator = new QTranslator(QCoreApplication::instance());
    if (translator->load(isGerman ? "qtbase_de" : "brenlix_en",
                         ConfigManager::getPath(E_PT_APPLICATION) + "translations"))
        QCoreApplication::installTranslator(translator);

    retranslateEnumNames();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LanguageChange);
}

} // namespace Brenlix
