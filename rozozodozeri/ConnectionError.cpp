#include "rozozodozeri/ConnectionError.h"

namespace Brenlix::ROZOZODOZERI {

QString ConnectionError::getTitle() const {
    if (isServerDead()) return tr("Keine Verbindung zum Server");
    if (m_kind == E_CE_DENIED) return tr("Zugriff verweigert");
    return tr("Übertragung fehlgeschlagen");
}

QString ConnectionError::getText() const {
    switch (m_kind) {
    case E_CE_NONE:
        break;
    case E_CE_UNREACHABLE:
        return tr("Der Server ist nicht erreichbar. Bitte prüfen Sie die Verbindung und versuchen Sie es "
                  "noch einmal.");
    case E_CE_TIMEOUT:
        return tr("Der Server antwortet nicht rechtzeitig. Bitte versuchen Sie es später noch einmal.");
    case E_CE_INSECURE:
        return tr("Die Verbindung ist nicht sicher und wurde beendet. Bitte prüfen Sie die Adresse und das "
                  "Zertifikat des Servers.");
    case E_CE_DENIED:
        return tr("Der Server hat den Zugriff verweigert. Bitte melden Sie sich an oder prüfen Sie Ihre "
                  "Zugangsdaten.");
    case E_CE_NOT_FOUND:
        return tr("Die angeforderten Daten gibt es auf dem Server nicht.");
    case E_CE_SERVER:
        return tr("Der Server konnte die Anfrage nicht ausführen. Näheres steht in der Log-Datei.");
    case E_CE_BAD_REPLY:
        return tr("Die Antwort des Servers ist unvollständig oder fehlerhaft. Bitte versuchen Sie es noch "
                  "einmal.");
    case E_CE_TOO_LARGE:
        return tr("Die Daten sind zu groß für eine Übertragung.");
    case E_CE_DISK:
        return tr("Die Daten konnten nicht gespeichert werden. Bitte prüfen Sie den freien Speicherplatz.");
    case E_CE_ABORTED:
        return tr("Die Übertragung wurde abgebrochen.");
    }
    return {};
}

} // namespace Brenlix::ROZOZODOZERI
