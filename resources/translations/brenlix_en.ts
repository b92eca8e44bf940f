<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en" sourcelanguage="de">
<context>
    <name>Brenlix::COMMANDS::CreateLightCmd</name>
    <message>
        <source>Erstelle Licht.</source>
        <translation>Create light.</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Mehr als 7 Lichtquellen können nicht erstellt werden</source>
        <translation>There can&apos;t be more than 7 lights</translation>
    </message>
</context>
<context>
    <name>Brenlix::COMMANDS::DeleteLightCmd</name>
    <message>
        <source>Entferne Licht.</source>
        <translation>Remove light.</translation>
    </message>
</context>
<context>
    <name>Brenlix::COMMANDS::LightOptionCmd</name>
    <message>
        <source>Passe Lichteinstellungen an.</source>
        <translation>Change the light settings.</translation>
    </message>
</context>
<context>
    <name>Brenlix::COMMANDS::SunOptionCmd</name>
    <message>
        <source>Passe Sonneneinstellungen an.</source>
        <translation>Change the sun settings.</translation>
    </message>
</context>
<context>
    <name>Brenlix::ConfigManager</name>
    <message>
        <source>Datei überschreiben</source>
        <translation>Replace file</translation>
    </message>
    <message>
        <source>Die Datei %1 existiert bereits. Soll sie überschrieben werden?</source>
        <translation>The file %1 exists already. Do you want to replace it?</translation>
    </message>
    <message>
        <source>Meine Modelle</source>
        <translation>My models</translation>
    </message>
    <message>
        <source>My models</source>
        <translation>My models</translation>
    </message>
    <message>
        <source>Meine Projekte</source>
        <translation>My projects</translation>
    </message>
    <message>
        <source>neues Projekt</source>
        <translation>new project</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::BrenlixWaitingWidget</name>
    <message>
        <source>Gesamt</source>
        <translation>Total</translation>
    </message>
    <message>
        <source>Abbrechen</source>
        <translation>Cancel</translation>
    </message>
    <message>
        <source>%1%</source>
        <translation>%1%</translation>
    </message>
    <message>
        <source>Schritt %1 von %2</source>
        <translation>Step %1 of %2</translation>
    </message>
    <message>
        <source>Vorgang wird abgebrochen</source>
        <translation>Cancelling</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::BrowserWidget</name>
    <message>
        <source>Bereit</source>
        <translation>Ready</translation>
    </message>
    <message>
        <source>Link:</source>
        <translation>Link:</translation>
    </message>
    <message>
        <source>Datei herunterladen</source>
        <translation>Download file</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::GeneralOptionWidget</name>
    <message>
        <source>Maßeinheiten</source>
        <translation>Units</translation>
    </message>
    <message>
        <source>Grundriss</source>
        <translation>Floor plan</translation>
    </message>
    <message>
        <source>Objekte</source>
        <translation>Objects</translation>
    </message>
    <message>
        <source>Cache für Web-Inhalte</source>
        <translation>Cache for web pages</translation>
    </message>
    <message>
        <source>Maximale Cache Größe</source>
        <translation>Maximum cache size</translation>
    </message>
    <message>
        <source>Browser</source>
        <translation>Browser</translation>
    </message>
    <message>
        <source>Cache löschen</source>
        <translation>Clear the cache</translation>
    </message>
    <message>
        <source>Cookies</source>
        <translation>Cookies</translation>
    </message>
    <message>
        <source>Daten löschen</source>
        <translation>Delete the data</translation>
    </message>
    <message>
        <source>Autovervollständigung</source>
        <translation>Auto-completion</translation>
    </message>
    <message>
        <source>Cache für Anwendungs-Daten</source>
        <translation>Cache for application data</translation>
    </message>
    <message>
        <source>Objekt-Daten</source>
        <translation>Object data</translation>
    </message>
    <message>
        <source>Objekte löschen</source>
        <translation>Delete the objects</translation>
    </message>
    <message>
        <source>Textur-Daten</source>
        <translation>Texture data</translation>
    </message>
    <message>
        <source>Texturen löschen</source>
        <translation>Delete the textures</translation>
    </message>
    <message>
        <source>Log-Dateien</source>
        <translation>Log files</translation>
    </message>
    <message>
        <source>Logdateien löschen</source>
        <translation>Delete the log files</translation>
    </message>
    <message>
        <source>Anwendungs-Cache</source>
        <translation>Application cache</translation>
    </message>
    <message>
        <source>Verzeichnis zum Speichern der Daten für die Anwendung</source>
        <translation>Folder for the application&apos;s data</translation>
    </message>
    <message>
        <source>Eigene Raumbilder</source>
        <translation>Your photos</translation>
    </message>
    <message>
        <source>Bilder-Verzeichnis</source>
        <translation>Photo folder</translation>
    </message>
    <message>
        <source>Verzeichnis zum Speichern von Screenshots</source>
        <translation>Folder for photos</translation>
    </message>
    <message>
        <source>Verzeichnis wählen</source>
        <translation>Choose a folder</translation>
    </message>
    <message>
        <source>wie Grundriss</source>
        <translation>as floor plan</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::GraphicOptionWidget</name>
    <message>
        <source>Verfügbare Optionen (Hardware + Darstellungs-Qualität)</source>
        <translation>Available options (hardware + picture quality)</translation>
    </message>
    <message>
        <source>Schattenwurf</source>
        <translation>Shadows</translation>
    </message>
    <message>
        <source>Interpolation</source>
        <translation>Interpolation</translation>
    </message>
    <message>
        <source>Texturen bei Bewegung</source>
        <translation>Textures while moving</translation>
    </message>
    <message>
        <source>Diffuse Texturen</source>
        <translation>Diffuse textures</translation>
    </message>
    <message>
        <source>Glanz Texturen</source>
        <translation>Gloss textures</translation>
    </message>
    <message>
        <source>Normalen Texturen</source>
        <translation>Normal textures</translation>
    </message>
    <message>
        <source>Glühende Texturen</source>
        <translation>Glowing textures</translation>
    </message>
    <message>
        <source>Erweiterte Einstellungen</source>
        <translation>Advanced settings</translation>
    </message>
    <message>
        <source>Ambient Occlusion</source>
        <translation>Ambient occlusion</translation>
    </message>
    <message>
        <source>Umgebungsschattierung</source>
        <translation>Soft shade in corners</translation>
    </message>
    <message>
        <source>Glüh-Effekt bei selbstleuchtenden Texturen</source>
        <translation>A glow around luminous textures</translation>
    </message>
    <message>
        <source>Automatisch Neuzeichnen</source>
        <translation>Redraw automatically</translation>
    </message>
    <message>
        <source>Die 3D-Szene wird automatisch neu gezeichnet</source>
        <translation>The 3D scene is redrawn by itself</translation>
    </message>
    <message>
        <source>Zeit bis Neuzeichnen</source>
        <translation>Time until redrawing</translation>
    </message>
    <message>
        <source>Darstellungs-Qualität</source>
        <translation>Picture quality</translation>
    </message>
    <message>
        <source>Grafik-Qualität</source>
        <translation>Graphics quality</translation>
    </message>
    <message>
        <source>Antialiasing (Kantenglättung)</source>
        <translation>Antialiasing (smooth edges)</translation>
    </message>
    <message>
        <source>Bilinear</source>
        <translation>Bilinear</translation>
    </message>
    <message>
        <source>Trilinear</source>
        <translation>Trilinear</translation>
    </message>
    <message>
        <source>Anisotrop</source>
        <translation>Anisotropic</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::LauncherWin</name>
    <message>
        <source>START</source>
        <translation>START</translation>
    </message>
    <message>
        <source>Reparieren</source>
        <translation>Repair</translation>
    </message>
    <message>
        <source>Deinstallieren</source>
        <translation>Uninstall</translation>
    </message>
    <message>
        <source>Wählen</source>
        <translation>Choose</translation>
    </message>
    <message>
        <source>Installationspfad für brenlix wählen.</source>
        <translation>Choose where to install brenlix.</translation>
    </message>
    <message>
        <source>Installieren</source>
        <translation>Install</translation>
    </message>
    <message>
        <source>Persönliche Daten erhalten.</source>
        <translation>Keep personal data.</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::MainMenu</name>
    <message>
        <source>Debugmenü</source>
        <translation>Debug menu</translation>
    </message>
    <message>
        <source>Nutzerprofil</source>
        <translation>User profile</translation>
    </message>
    <message>
        <source>Abmelden</source>
        <translation>Sign out</translation>
    </message>
    <message>
        <source>Teilen Sie uns ihre Meinung und Ideen mit. Nehmen Sie Einfluss auf die zukünftige Entwicklung. Werden Sie zu einem Teil der Idee.</source>
        <translation>Tell us your opinion and your ideas. Have a say in what comes next. Become a part of the idea.</translation>
    </message>
    <message>
        <source>Hilfe</source>
        <translation>Help</translation>
    </message>
    <message>
        <source>Minimieren</source>
        <translation>Minimise</translation>
    </message>
    <message>
        <source>Maximieren</source>
        <translation>Maximise</translation>
    </message>
    <message>
        <source>Schließen</source>
        <translation>Close</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::OptionPage</name>
    <message>
        <source>Standard</source>
        <translation>Defaults</translation>
    </message>
    <message>
        <source>Standard wiederherstellen</source>
        <translation>Restore the defaults</translation>
    </message>
    <message>
        <source>Verwerfen</source>
        <translation>Discard</translation>
    </message>
    <message>
        <source>Änderungen verwerfen</source>
        <translation>Discard the changes</translation>
    </message>
    <message>
        <source>Übernehmen</source>
        <translation>Apply</translation>
    </message>
    <message>
        <source>Änderungen übernehmen</source>
        <translation>Apply the changes</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::PasswordDialog</name>
    <message>
        <source>Zugangsdaten speichern</source>
        <translation>Remember the credentials</translation>
    </message>
    <message>
        <source>Domäne: </source>
        <translation>Domain: </translation>
    </message>
    <message>
        <source>Domäne verwenden</source>
        <translation>Use a domain</translation>
    </message>
    <message>
        <source>Benutzername: </source>
        <translation>User name: </translation>
    </message>
    <message>
        <source>Passwort: </source>
        <translation>Password: </translation>
    </message>
    <message>
        <source>OK</source>
        <translation>OK</translation>
    </message>
    <message>
        <source>Abbrechen</source>
        <translation>Cancel</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::StepRow</name>
    <message>
        <source>%v kB / unbekannt</source>
        <translation>%v kB / unknown</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::WindowManager</name>
    <message>
        <source>brenlix - </source>
        <translation>brenlix - </translation>
    </message>
    <message>
        <source>Menü</source>
        <translation>Menu</translation>
    </message>
    <message>
        <source>Portal</source>
        <translation>Portal</translation>
    </message>
    <message>
        <source>brenlix im Internet</source>
        <translation>brenlix on the web</translation>
    </message>
    <message>
        <source>&amp;Window</source>
        <translation>&amp;Window</translation>
    </message>
    <message>
        <source>&amp;Toolleisten</source>
        <translation>&amp;Tool bars</translation>
    </message>
    <message>
        <source>Angemeldet als</source>
        <translation>Signed in as</translation>
    </message>
    <message>
        <source>Nicht angemeldet</source>
        <translation>Not signed in</translation>
    </message>
    <message>
        <source>Debug</source>
        <translation>Debug</translation>
    </message>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Warning</source>
        <translation>Warning</translation>
    </message>
    <message>
        <source>Error</source>
        <translation>Error</translation>
    </message>
    <message>
        <source>Um diese Aktion durchzuführen müssen Sie angemeldet sein.</source>
        <translation>You have to be signed in to do this.</translation>
    </message>
    <message>
        <source>Die Hilfe kann derzeit leider nicht angezeigt werden.</source>
        <translation>Sorry, the help can&apos;t be shown at the moment.</translation>
    </message>
    <message>
        <source>Es ist ein Fehler beim Anzeigen des Formulares für Ihr Feedback aufgetreten. Bitte teilen Sie uns Ihr Feedback über unsere Webseite (%1) mit.</source>
        <translation>The form for your feedback can&apos;t be shown. Please give us your feedback on our web site (%1).</translation>
    </message>
    <message>
        <source>Das Profil kann leider nicht angezeigt werden.</source>
        <translation>Sorry, the profile can&apos;t be shown.</translation>
    </message>
</context>
<context>
    <name>Brenlix::MANIPULATION::ManipulatorDriver</name>
    <message>
        <source>Abgebrochen: %1::Aktion wurde vom Benutzer abgebrochen.</source>
        <translation>Cancelled: %1::You have cancelled the action.</translation>
    </message>
</context>
<context>
    <name>Brenlix::NAVIGATION::Navigation</name>
    <message>
        <source>Die aktuelle Navigation ist gesperrt.::x - zum Entsperren der Navigation</source>
        <translation>The navigation is locked.::Press X to unlock it</translation>
    </message>
</context>
<context>
    <name>Brenlix::ProgressStep</name>
    <message>
        <source>Abgeschlossen</source>
        <translation>Done</translation>
    </message>
    <message>
        <source>%1 (%2 kB)</source>
        <translation>%1 (%2 kB)</translation>
    </message>
</context>
<context>
    <name>Brenlix::RENDERHOST::OgreWidget</name>
    <message>
        <source>Grafik Engine</source>
        <translation>Graphics engine</translation>
    </message>
    <message>
        <source>Die 3D-Ansicht konnte nicht erstellt werden.</source>
        <translation>The 3D view could not be created.</translation>
    </message>
</context>
<context>
    <name>Brenlix::ROZOZODOZERI::ConnectionManager</name>
    <message>
        <source>Diese Seite wird durch ein Passwort geschützt.</source>
        <translation>This page is protected by a password.</translation>
    </message>
    <message>
        <source>Zugangsdaten für den Proxyserver benötigt</source>
        <translation>The proxy server needs your credentials</translation>
    </message>
</context>
<context>
    <name>Brenlix::ROZOZODOZERI::WebPage</name>
    <message>
        <source>Die Seite konnte nicht geladen werden.</source>
        <translation>The page could not be loaded.</translation>
    </message>
    <message>
        <source>Noch einmal versuchen</source>
        <translation>Try again</translation>
    </message>
</context>
<context>
    <name>Brenlix::WORKBENCH::Environment</name>
    <message>
        <source>Umgebung laden</source>
        <translation>Load surroundings</translation>
    </message>
    <message>
        <source>Umgebung herunterladen.</source>
        <translation>Download the surroundings.</translation>
    </message>
    <message>
        <source>Texturen laden.</source>
        <translation>Load the textures.</translation>
    </message>
</context>
<context>
    <name>Brenlix::WORKBENCH::Project</name>
    <message>
        <source>Information</source>
        <translation>Information</translation>
    </message>
    <message>
        <source>Mehr als 7 Lichtquellen können nicht im Raum angezeigt werden</source>
        <translation>A room can&apos;t show more than 7 lights</translation>
    </message>
    <message>
        <source>Projekt erfolgreich geladen.</source>
        <translation>Project loaded.</translation>
    </message>
    <message>
        <source>Projekt unvollständig geladen. Im Katalog nicht verfügbare Artikel: %1</source>
        <translation>Project loaded in part. Items that the catalog doesn&apos;t have: %1</translation>
    </message>
</context>
<context>
    <name>Brenlix::WORKBENCH::WorkSpace</name>
    <message>
        <source>Unvollständiger Grundriss</source>
        <translation>Incomplete floor plan</translation>
    </message>
    <message>
        <source>Der Grundriss ist noch nicht vollständig. 
Bitte erstellen Sie mindestens 3 Wandpunkte um zum 3D-Modus zu wechseln.</source>
        <translation>The floor plan is not complete yet.
Please draw at least 3 corners before you go over to 3D.</translation>
    </message>
    <message>
        <source>Raum erstellen und Grundrissmodus verlassen?</source>
        <translation>Build the room and leave the floor plan?</translation>
    </message>
    <message>
        <source>Sie wechseln vom Grundrissmodus in den Objektmodus. Die Grundrissplanung ist damit abgeschlossen.
Nachträgliche Änderungen am Grundriss führen zum Verlust des aktuellen Planungsstandes. (Einrichtung, Möbel, Dekoration, usw.)</source>
        <translation>You are going over from the floor plan to furnishing. This completes the floor plan.
If you change it later, you will lose what is in the room (fittings, furniture, decoration and so on).</translation>
    </message>
    <message>
        <source>Änderungen am Raum?</source>
        <translation>Change the room?</translation>
    </message>
    <message>
        <source>Sie haben Wände oder Wandpunkte geändert. Soll das auf den Raum übertragen werden?</source>
        <translation>You have changed walls or corners. Do you want the room to follow?</translation>
    </message>
    <message>
        <source>Baue neuen Raum</source>
        <translation>Build a new room</translation>
    </message>
    <message>
        <source>Wollen Sie den Grundriss des Raumes wirklich ändern?
Die aktuelle Einrichtung und dazugehörige Einstellungen gehen dadurch verloren!</source>
        <translation>Do you really want to change the room&apos;s floor plan?
Its furnishings and their settings will be lost!</translation>
    </message>
    <message>
        <source>Objekt rotieren.</source>
        <translation>Rotate object.</translation>
    </message>
    <message>
        <source>Ausgewählte Objekte zurücksetzen</source>
        <translation>Reset the selected objects</translation>
    </message>
    <message>
        <source>Ausgewählte Objekte löschen</source>
        <translation>Delete the selected objects</translation>
    </message>
    <message>
        <source>Grundriss erstellen</source>
        <translation>Build the floor plan</translation>
    </message>
    <message>
        <source>Berechne Geometrie</source>
        <translation>Computing geometry</translation>
    </message>
    <message>
        <source>Erstelle 3D-Szene</source>
        <translation>Creating the 3D scene</translation>
    </message>
    <message>
        <source>Grundrissstruktur prüfen.</source>
        <translation>Check the floor plan.</translation>
    </message>
    <message>
        <source>Datenstruktur vorbereiten.</source>
        <translation>Prepare the data.</translation>
    </message>
</context>
<context>
    <name>Brenlix::WRAPPER::SceneRenderingManager</name>
    <message>
        <source>Die Szene wird aufbereitet und gezeichnet.</source>
        <translation>The scene is being prepared and drawn.</translation>
    </message>
</context>
<context>
    <name>ConnectionError</name>
    <message>
        <source>Keine Verbindung zum Server</source>
        <translation>No connection to the server</translation>
    </message>
    <message>
        <source>Zugriff verweigert</source>
        <translation>Access denied</translation>
    </message>
    <message>
        <source>Übertragung fehlgeschlagen</source>
        <translation>Transfer failed</translation>
    </message>
    <message>
        <source>Der Server ist nicht erreichbar. Bitte prüfen Sie die Verbindung und versuchen Sie es noch einmal.</source>
        <translation>The server can&apos;t be reached. Please check the connection and try again.</translation>
    </message>
    <message>
        <source>Der Server antwortet nicht rechtzeitig. Bitte versuchen Sie es später noch einmal.</source>
        <translation>The server doesn&apos;t answer in time. Please try again later.</translation>
    </message>
    <message>
        <source>Die Verbindung ist nicht sicher und wurde beendet. Bitte prüfen Sie die Adresse und das Zertifikat des Servers.</source>
        <translation>The connection is not secure and has been closed. Please check the server&apos;s address and certificate.</translation>
    </message>
    <message>
        <source>Der Server hat den Zugriff verweigert. Bitte melden Sie sich an oder prüfen Sie Ihre Zugangsdaten.</source>
        <translation>The server has denied access. Please sign in or check your credentials.</translation>
    </message>
    <message>
        <source>Die angeforderten Daten gibt es auf dem Server nicht.</source>
        <translation>The server doesn&apos;t have what was asked for.</translation>
    </message>
    <message>
        <source>Der Server konnte die Anfrage nicht ausführen. Näheres steht in der Log-Datei.</source>
        <translation>The server could not carry out the request. The log file tells more.</translation>
    </message>
    <message>
        <source>Die Antwort des Servers ist unvollständig oder fehlerhaft. Bitte versuchen Sie es noch einmal.</source>
        <translation>The server&apos;s answer is incomplete or faulty. Please try again.</translation>
    </message>
    <message>
        <source>Die Daten sind zu groß für eine Übertragung.</source>
        <translation>The data are too large to be transferred.</translation>
    </message>
    <message>
        <source>Die Daten konnten nicht gespeichert werden. Bitte prüfen Sie den freien Speicherplatz.</source>
        <translation>The data could not be saved. Please check the free disk space.</translation>
    </message>
    <message>
        <source>Die Übertragung wurde abgebrochen.</source>
        <translation>The transfer was cancelled.</translation>
    </message>
</context>
<context>
    <name>ModelHandler</name>
    <message>
        <source>Lade Objektinformationen.</source>
        <translation>Loading object information.</translation>
    </message>
</context>
<context>
    <name>ObjectLoader</name>
    <message>
        <source>%1/%2</source>
        <translation>%1/%2</translation>
    </message>
    <message>
        <source>Abgeschlossen</source>
        <translation>Done</translation>
    </message>
</context>
<context>
    <name>ProjectLoader</name>
    <message>
        <source>Prüfe Projekt.</source>
        <translation>Checking the project.</translation>
    </message>
    <message>
        <source>Verarbeite Daten.</source>
        <translation>Processing data.</translation>
    </message>
</context>
<context>
    <name>QObject</name>
    <message>
        <source>Benutzerdefiniert</source>
        <translation>Custom</translation>
    </message>
    <message>
        <source>Kerze</source>
        <translation>Candle</translation>
    </message>
    <message>
        <source>Glühlampe 40W</source>
        <translation>Bulb 40W</translation>
    </message>
    <message>
        <source>Glühlampe 60W</source>
        <translation>Bulb 60W</translation>
    </message>
    <message>
        <source>Glühlampe 100W</source>
        <translation>Bulb 100W</translation>
    </message>
    <message>
        <source>Glühlampe 200W</source>
        <translation>Bulb 200W</translation>
    </message>
    <message>
        <source>Halogen Lampe</source>
        <translation>Halogen lamp</translation>
    </message>
    <message>
        <source>Leuchtstoffröhre</source>
        <translation>Fluorescent tube</translation>
    </message>
    <message>
        <source>Xenonlampe</source>
        <translation>Xenon lamp</translation>
    </message>
    <message>
        <source>Tageslichtlampe</source>
        <translation>Daylight lamp</translation>
    </message>
    <message>
        <source>Nacht</source>
        <translation>Night</translation>
    </message>
    <message>
        <source>Sonnenaufgang</source>
        <translation>Sunrise</translation>
    </message>
    <message>
        <source>Vormittag</source>
        <translation>Morning</translation>
    </message>
    <message>
        <source>Mittag</source>
        <translation>Noon</translation>
    </message>
    <message>
        <source>Nachmittag</source>
        <translation>Afternoon</translation>
    </message>
    <message>
        <source>Abend</source>
        <translation>Evening</translation>
    </message>
    <message>
        <source>Sonnenuntergang</source>
        <translation>Sunset</translation>
    </message>
    <message>
        <source>mm - Millimeter</source>
        <translation>mm - millimetre</translation>
    </message>
    <message>
        <source>cm - Zentimeter</source>
        <translation>cm - centimetre</translation>
    </message>
    <message>
        <source>m - Meter</source>
        <translation>m - metre</translation>
    </message>
    <message>
        <source>in - Zoll (US/GB)</source>
        <translation>in - inch (US/UK)</translation>
    </message>
    <message>
        <source>Attributiertes-Basis-Objekt</source>
        <translation>Attributed base object</translation>
    </message>
    <message>
        <source>Basis-Objekt</source>
        <translation>Base object</translation>
    </message>
    <message>
        <source>Geometrie</source>
        <translation>Geometry</translation>
    </message>
    <message>
        <source>Gruppe</source>
        <translation>Group</translation>
    </message>
    <message>
        <source>Licht</source>
        <translation>Light</translation>
    </message>
    <message>
        <source>Material</source>
        <translation>Material</translation>
    </message>
    <message>
        <source>Material-Schicht</source>
        <translation>Material layer</translation>
    </message>
    <message>
        <source>Textur</source>
        <translation>Texture</translation>
    </message>
    <message>
        <source>Aktionpunkt</source>
        <translation>Action point</translation>
    </message>
    <message>
        <source>Durchbruch</source>
        <translation>Opening</translation>
    </message>
    <message>
        <source>Durchbruchobjekt</source>
        <translation>Opening object</translation>
    </message>
    <message>
        <source>Decke</source>
        <translation>Ceiling</translation>
    </message>
    <message>
        <source>Tür</source>
        <translation>Door</translation>
    </message>
    <message>
        <source>Abschlussleiste</source>
        <translation>End strip</translation>
    </message>
    <message>
        <source>Extrusionsobjekt</source>
        <translation>Extrusion</translation>
    </message>
    <message>
        <source>Etage</source>
        <translation>Storey</translation>
    </message>
    <message>
        <source>Grundriss</source>
        <translation>Floor plan</translation>
    </message>
    <message>
        <source>Freier-Aktionpunkt</source>
        <translation>Free action point</translation>
    </message>
    <message>
        <source>Boden</source>
        <translation>Floor</translation>
    </message>
    <message>
        <source>Grundfläche</source>
        <translation>Ground area</translation>
    </message>
    <message>
        <source>Level</source>
        <translation>Level</translation>
    </message>
    <message>
        <source>Objekt</source>
        <translation>Object</translation>
    </message>
    <message>
        <source>Fläche</source>
        <translation>Surface</translation>
    </message>
    <message>
        <source>Polygon</source>
        <translation>Polygon</translation>
    </message>
    <message>
        <source>Freier-Polygonpunkt</source>
        <translation>Free polygon point</translation>
    </message>
    <message>
        <source>Polygonpunkt</source>
        <translation>Polygon point</translation>
    </message>
    <message>
        <source>Referenz-Polygonpunkt</source>
        <translation>Reference polygon point</translation>
    </message>
    <message>
        <source>Wand-Polygonpunkt</source>
        <translation>Wall polygon point</translation>
    </message>
    <message>
        <source>Referenz-Aktionpunkt</source>
        <translation>Reference action point</translation>
    </message>
    <message>
        <source>Raum</source>
        <translation>Room</translation>
    </message>
    <message>
        <source>Raumteil</source>
        <translation>Room part</translation>
    </message>
    <message>
        <source>Raumstruktur</source>
        <translation>Room structure</translation>
    </message>
    <message>
        <source>Segment</source>
        <translation>Segment</translation>
    </message>
    <message>
        <source>Texturfläche</source>
        <translation>Texture area</translation>
    </message>
    <message>
        <source>Decken-Boden-Struktur</source>
        <translation>Ceiling and floor structure</translation>
    </message>
    <message>
        <source>Wand</source>
        <translation>Wall</translation>
    </message>
    <message>
        <source>Wandpunkt</source>
        <translation>Corner</translation>
    </message>
    <message>
        <source>Fenster</source>
        <translation>Window</translation>
    </message>
    <message>
        <source>Objekt konnte nicht platziert werden.::Das ausgewählte Objekt befindet sich zu dicht am Rand der Wand.</source>
        <translation>The object could not be placed.::It is too close to the edge of the wall.</translation>
    </message>
    <message>
        <source>Objekt konnte nicht platziert werden.::Das ausgewählte Objekt ist zu groß für diese Wand.</source>
        <translation>The object could not be placed.::It is too large for this wall.</translation>
    </message>
    <message>
        <source>Objekt konnte nicht platziert werden.::Fenster und Türen dürfen andere Objekte nicht überlagern oder berühren.</source>
        <translation>The object could not be placed.::Windows and doors must not overlap or touch other objects.</translation>
    </message>
    <message>
        <source>%0°</source>
        <translation>%0°</translation>
    </message>
    <message>
        <source>Flächen-Bildschirm-Text-Widget</source>
        <translation>Area label</translation>
    </message>
    <message>
        <source>Grundfläche: %0</source>
        <translation>Floor area: %0</translation>
    </message>
    <message>
        <source>Sockelleisten-Widget</source>
        <translation>Skirting board guide</translation>
    </message>
    <message>
        <source>Bildschirm-Überlagerungs-Widget</source>
        <translation>Screen overlay</translation>
    </message>
    <message>
        <source>Szenen-Überlagerungs-Widget</source>
        <translation>Scene overlay</translation>
    </message>
    <message>
        <source>Bildschirm-Text-Widget</source>
        <translation>Screen text</translation>
    </message>
    <message>
        <source>Szenen-Bild-Widget</source>
        <translation>Scene image</translation>
    </message>
    <message>
        <source>Szenen-Text-Widget</source>
        <translation>Scene text</translation>
    </message>
    <message>
        <source>Szenenbild-Widget</source>
        <translation>Scene picture</translation>
    </message>
    <message>
        <source>Licht-Widget</source>
        <translation>Light marker</translation>
    </message>
    <message>
        <source>Linien-Widget</source>
        <translation>Line guide</translation>
    </message>
    <message>
        <source>Überlagerungs-Widget</source>
        <translation>Overlay</translation>
    </message>
    <message>
        <source>Raum-Widget</source>
        <translation>Room guide</translation>
    </message>
    <message>
        <source>Snap-Linien-Widget</source>
        <translation>Snap line</translation>
    </message>
    <message>
        <source>Wand-Längen-Text-Widget</source>
        <translation>Wall length label</translation>
    </message>
    <message>
        <source>Wandpunkt-Widget</source>
        <translation>Corner guide</translation>
    </message>
    <message>
        <source>Wand-Widget</source>
        <translation>Wall guide</translation>
    </message>
    <message>
        <source>Widget</source>
        <translation>Guide</translation>
    </message>
    <message>
        <source>Erstelle Grundriss.</source>
        <translation>Building the floor plan.</translation>
    </message>
    <message>
        <source>%1 Polygone</source>
        <translation>%1 polygons</translation>
    </message>
    <message>
        <source>%v/%m Polygone</source>
        <translation>%v/%m polygons</translation>
    </message>
    <message>
        <source>Open Directory</source>
        <translation>Choose a folder</translation>
    </message>
    <message>
        <source>Exportiere Projekt</source>
        <translation>Exporting the project</translation>
    </message>
    <message>
        <source>Erfolg</source>
        <translation>Success</translation>
    </message>
    <message>
        <source>Erfolg bei der Konvertierung</source>
        <translation>The project has been exported</translation>
    </message>
    <message>
        <source>Fehler</source>
        <translation>Error</translation>
    </message>
    <message>
        <source>Fehler bei der Konvertierung</source>
        <translation>The project could not be exported</translation>
    </message>
    <message>
        <source>Schreibe Geometrien</source>
        <translation>Writing geometry</translation>
    </message>
    <message>
        <source>von</source>
        <translation>of</translation>
    </message>
    <message>
        <source>Schreibe Material</source>
        <translation>Writing materials</translation>
    </message>
    <message>
        <source>Kopiere Texturen:</source>
        <translation>Copying textures:</translation>
    </message>
    <message>
        <source>Umgestalten der Wand.</source>
        <translation>Change the surface.</translation>
    </message>
    <message>
        <source>Gestalten der Wand.</source>
        <translation>Coat the wall.</translation>
    </message>
    <message>
        <source>Material öffnen</source>
        <translation>Open material</translation>
    </message>
    <message>
        <source>Lege Hintergrundbild auf der Konstruktionsfläche.</source>
        <translation>Add the background image.</translation>
    </message>
    <message>
        <source>Lösche Hintergrundbild von der Konstruktionsfläche.</source>
        <translation>Remove the background image.</translation>
    </message>
    <message>
        <source>Entferne Objekt-Durchbruch.</source>
        <translation>Close the opening.</translation>
    </message>
    <message>
        <source>Entferne Objekt.</source>
        <translation>Remove object.</translation>
    </message>
    <message>
        <source>Lade Objekt.</source>
        <translation>Add object.</translation>
    </message>
    <message>
        <source>Bewege Licht.</source>
        <translation>Move light.</translation>
    </message>
    <message>
        <source>Objekt bewegen.</source>
        <translation>Move object.</translation>
    </message>
    <message>
        <source>Drehe Objekt.</source>
        <translation>Rotate object.</translation>
    </message>
    <message>
        <source>Skaliere Objekt.</source>
        <translation>Scale object.</translation>
    </message>
    <message>
        <source>Verschiebe Grundrissplan.</source>
        <translation>Move the background image.</translation>
    </message>
    <message>
        <source>Skaliere Grundrissplan.</source>
        <translation>Scale the background image.</translation>
    </message>
    <message>
        <source>Drehe Grundrissplan.</source>
        <translation>Rotate the background image.</translation>
    </message>
    <message>
        <source>Überlagernde Wandpunkte</source>
        <translation>Overlapping corners</translation>
    </message>
    <message>
        <source>Der Raum kann nicht erstellt werden - Wandepunkte liegen zu dicht aneinander (rot gefärbt).
Bitte richten Sie die Wandepunkte aus</source>
        <translation>The room can&apos;t be built: corners are too close to each other (marked in red).
Please move them apart.</translation>
    </message>
    <message>
        <source>Überlagernde Wände</source>
        <translation>Overlapping walls</translation>
    </message>
    <message>
        <source>Der Raum kann nicht erstellt werden - Wände liegen zu dicht aneinander (rot gefärbt).
Bitte richten Sie die Wände aus</source>
        <translation>The room can&apos;t be built: walls are too close to each other (marked in red).
Please move them apart.</translation>
    </message>
    <message>
        <source>Überschneidende Wände</source>
        <translation>Crossing walls</translation>
    </message>
    <message>
        <source>Der Raum kann nicht erstellt werden - Wände überschneiden sich (rot gefärbt).
Bitte entfernen Sie die Überschneidung(en)</source>
        <translation>The room can&apos;t be built: walls cross each other (marked in red).
Please remove the crossings.</translation>
    </message>
    <message>
        <source>Überschneidende Sockelleisten</source>
        <translation>Crossing skirting boards</translation>
    </message>
    <message>
        <source>Der Raum kann nicht erstellt werden - Sockelleisten überschneiden sich (rot gefärbt).
Bitte entfernen Sie die Überschneidung(en)</source>
        <translation>The room can&apos;t be built: skirting boards cross each other (marked in red).
Please remove the crossings.</translation>
    </message>
    <message>
        <source>Füge Objekt %1 hinzu.</source>
        <translation>Add object %1.</translation>
    </message>
    <message>
        <source>Entferne Objekt %1.</source>
        <translation>Remove object %1.</translation>
    </message>
    <message>
        <source>Lese %1</source>
        <translation>Reading %1</translation>
    </message>
    <message>
        <source>Zugriff verweigert!</source>
        <translation>Access denied!</translation>
    </message>
    <message>
        <source>Der letzte automatische Speicherstand stammt nicht von Ihnen.</source>
        <translation>The last automatic save is not yours.</translation>
    </message>
    <message>
        <source>Objekt herunterladen</source>
        <translation>Download object</translation>
    </message>
    <message>
        <source>Lese Projektinformationen.</source>
        <translation>Reading project information.</translation>
    </message>
    <message>
        <source>Lese Knoteninformationen.</source>
        <translation>Reading positions.</translation>
    </message>
    <message>
        <source>Abgeschlossen</source>
        <translation>Done</translation>
    </message>
    <message>
        <source>Lese Lichter.</source>
        <translation>Reading lights.</translation>
    </message>
    <message>
        <source>Lese Level.</source>
        <translation>Reading levels.</translation>
    </message>
    <message>
        <source>Lese Wandpunkte.</source>
        <translation>Reading corners.</translation>
    </message>
    <message>
        <source>Lese Wände.</source>
        <translation>Reading walls.</translation>
    </message>
    <message>
        <source>Lese Räume.</source>
        <translation>Reading rooms.</translation>
    </message>
    <message>
        <source>Lese Ebenen.</source>
        <translation>Reading storeys.</translation>
    </message>
    <message>
        <source>Maximale Objekthöhe erreicht.</source>
        <translation>The object can&apos;t be any taller.</translation>
    </message>
    <message>
        <source>Maße in: %0</source>
        <translation>Measured in: %0</translation>
    </message>
    <message>
        <source>Daten synchronisieren.</source>
        <translation>Synchronise data.</translation>
    </message>
</context>
<context>
    <name>RoomBuilder</name>
    <message>
        <source>Abgeschlossen</source>
        <translation>Done</translation>
    </message>
    <message>
        <source>Es ist ein Fehler aufgetreten.::Passen Sie den Grundriss an. Vermeiden Sie spitze Winkel, die zu dicht an anderen Wänden liegen.</source>
        <translation>Something went wrong.::Adjust the floor plan. Avoid sharp angles that lie too close to other walls.</translation>
    </message>
    <message>
        <source>Berechne Geometrie.</source>
        <translation>Computing geometry.</translation>
    </message>
    <message>
        <source>Wand %1/%2</source>
        <translation>Wall %1/%2</translation>
    </message>
    <message>
        <source>Decke %1/%2</source>
        <translation>Ceiling %1/%2</translation>
    </message>
    <message>
        <source>Boden %1/%2</source>
        <translation>Floor %1/%2</translation>
    </message>
    <message>
        <source>Erstelle Materialien.</source>
        <translation>Creating materials.</translation>
    </message>
    <message>
        <source>Fläche %1/%2</source>
        <translation>Surface %1/%2</translation>
    </message>
</context>
</TS>
