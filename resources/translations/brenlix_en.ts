<?xml version="1.0" encoding="utf-8"?>
<!DOCTYPE TS>
<TS version="2.1" language="en" sourcelanguage="de">
<context>
    <name>Actions</name>
    <message>
        <source>Neues Projekt</source>
        <translation>New project</translation>
    </message>
    <message>
        <source>Beginnt mit einem leeren Grundriss.</source>
        <translation>Starts with an empty floor plan.</translation>
    </message>
    <message>
        <source>Öffnen</source>
        <translation>Open</translation>
    </message>
    <message>
        <source>Zeigt Ihre gespeicherten Projekte.</source>
        <translation>Shows your saved projects.</translation>
    </message>
    <message>
        <source>Speichern</source>
        <translation>Save</translation>
    </message>
    <message>
        <source>Speichert das Projekt.</source>
        <translation>Saves the project.</translation>
    </message>
    <message>
        <source>Als OBJ exportieren</source>
        <translation>Export as OBJ</translation>
    </message>
    <message>
        <source>Schreibt Raum und Einrichtung für andere 3D-Programme in einen Ordner.</source>
        <translation>Writes the room and its furniture to a folder, for other 3D programs.</translation>
    </message>
    <message>
        <source>Einstellungen</source>
        <translation>Settings</translation>
    </message>
    <message>
        <source>Maßeinheiten, Ordner und zwischengespeicherte Daten.</source>
        <translation>Units, folders and cached data.</translation>
    </message>
    <message>
        <source>Grafik</source>
        <translation>Graphics</translation>
    </message>
    <message>
        <source>Qualität und Tempo der 3D-Ansicht.</source>
        <translation>Quality and speed of the 3D view.</translation>
    </message>
    <message>
        <source>English</source>
        <translation>Deutsch</translation>
    </message>
    <message>
        <source>Switches the program to English.</source>
        <translation>Stellt das Programm auf Deutsch um.</translation>
    </message>
    <message>
        <source>Hilfe</source>
        <translation>Help</translation>
    </message>
    <message>
        <source>Erklärt die Bedienung.</source>
        <translation>Explains how to use the program.</translation>
    </message>
    <message>
        <source>Beenden</source>
        <translation>Quit</translation>
    </message>
    <message>
        <source>Beendet das Programm.</source>
        <translation>Closes the program.</translation>
    </message>
    <message>
        <source>Speichern [Strg+S]</source>
        <translation>Save [Ctrl+S]</translation>
    </message>
    <message>
        <source>Foto</source>
        <translation>Photo</translation>
    </message>
    <message>
        <source>Speichert die Ansicht als Bild, so gut, wie die Grafikeinstellungen es erlauben.</source>
        <translation>Saves the view as a picture, in the best quality that the graphics settings allow.</translation>
    </message>
    <message>
        <source>360°-Ansicht</source>
        <translation>360° view</translation>
    </message>
    <message>
        <source>Erstellt einen Rundumblick vom Standort der Kamera aus.</source>
        <translation>Creates an all-round view from where the camera is.</translation>
    </message>
    <message>
        <source>Fliegen</source>
        <translation>Fly</translation>
    </message>
    <message>
        <source>Rechte Maustaste: umsehen. Mausrad oder W, A, S, D: bewegen.</source>
        <translation>Right mouse button: look around. Wheel or W, A, S, D: move.</translation>
    </message>
    <message>
        <source>Gehen</source>
        <translation>Walk</translation>
    </message>
    <message>
        <source>Rechte Maustaste: umsehen. Mausrad oder W, A, S, D: in Augenhöhe gehen.</source>
        <translation>Right mouse button: look around. Wheel or W, A, S, D: walk at eye level.</translation>
    </message>
    <message>
        <source>Von oben</source>
        <translation>From above</translation>
    </message>
    <message>
        <source>Rechte Maustaste: verschieben. Mausrad: vergrößern und verkleinern.</source>
        <translation>Right mouse button: pan. Wheel: zoom in and out.</translation>
    </message>
    <message>
        <source>Kamera zurücksetzen</source>
        <translation>Reset camera</translation>
    </message>
    <message>
        <source>Bringt die Kamera an ihren Ausgangspunkt.</source>
        <translation>Takes the camera back to where it started.</translation>
    </message>
    <message>
        <source>Gitter</source>
        <translation>Wireframe</translation>
    </message>
    <message>
        <source>Zeigt alles als Gittermodell.</source>
        <translation>Shows everything as a wireframe.</translation>
    </message>
    <message>
        <source>Außenwände</source>
        <translation>Outer walls</translation>
    </message>
    <message>
        <source>Zeigt die Wände auch von außen.</source>
        <translation>Shows the walls from outside too.</translation>
    </message>
    <message>
        <source>Jetzt zeichnen</source>
        <translation>Render now</translation>
    </message>
    <message>
        <source>Zeichnet die Ansicht sofort in voller Qualität.</source>
        <translation>Draws the view in full quality now.</translation>
    </message>
    <message>
        <source>Zeichnen</source>
        <translation>Draw</translation>
    </message>
    <message>
        <source>Jeder Klick setzt einen Wandpunkt. Ein Klick auf den ersten schließt den Raum.</source>
        <translation>Each click sets a corner. A click on the first one closes the room.</translation>
    </message>
    <message>
        <source>Auswählen</source>
        <translation>Select</translation>
    </message>
    <message>
        <source>Klicken Sie einen Wandpunkt oder eine Wand an, oder ziehen Sie daran.</source>
        <translation>Click a corner or a wall, or drag it.</translation>
    </message>
    <message>
        <source>Wandpunkt löschen</source>
        <translation>Delete corner</translation>
    </message>
    <message>
        <source>Klicken Sie den Wandpunkt an, der gelöscht werden soll.</source>
        <translation>Click the corner that you want to delete.</translation>
    </message>
    <message>
        <source>Wandkette schließen</source>
        <translation>Close walls</translation>
    </message>
    <message>
        <source>Verbindet den letzten Wandpunkt mit dem ersten.</source>
        <translation>Joins the last corner to the first.</translation>
    </message>
    <message>
        <source>Einrasten</source>
        <translation>Snap</translation>
    </message>
    <message>
        <source>Wandpunkte rasten an rechten Winkeln und Fluchtlinien ein.</source>
        <translation>Corners snap to right angles and alignment lines.</translation>
    </message>
    <message>
        <source>Laden</source>
        <translation>Load</translation>
    </message>
    <message>
        <source>Legt das Bild eines Grundrisses zum Nachzeichnen unter.</source>
        <translation>Puts the picture of a floor plan underneath for tracing.</translation>
    </message>
    <message>
        <source>Entfernen</source>
        <translation>Remove</translation>
    </message>
    <message>
        <source>Entfernt das Hintergrundbild.</source>
        <translation>Removes the background image.</translation>
    </message>
    <message>
        <source>Verschieben</source>
        <translation>Move</translation>
    </message>
    <message>
        <source>Ziehen Sie das Hintergrundbild an seinen Platz.</source>
        <translation>Drag the background image into place.</translation>
    </message>
    <message>
        <source>Skalieren</source>
        <translation>Scale</translation>
    </message>
    <message>
        <source>Ziehen Sie das Hintergrundbild größer oder kleiner.</source>
        <translation>Drag to make the background image larger or smaller.</translation>
    </message>
    <message>
        <source>Links drehen</source>
        <translation>Turn left</translation>
    </message>
    <message>
        <source>Dreht das Hintergrundbild um 90° nach links.</source>
        <translation>Turns the background image by 90° to the left.</translation>
    </message>
    <message>
        <source>Rechts drehen</source>
        <translation>Turn right</translation>
    </message>
    <message>
        <source>Dreht das Hintergrundbild um 90° nach rechts.</source>
        <translation>Turns the background image by 90° to the right.</translation>
    </message>
    <message>
        <source>Ziehen Sie ein Material aus dem Katalog auf Wand, Boden oder Decke.</source>
        <translation>Drag a material from the catalogue onto a wall, the floor or the ceiling.</translation>
    </message>
    <message>
        <source>Material entfernen</source>
        <translation>Remove material</translation>
    </message>
    <message>
        <source>Klicken Sie die Fläche an, die ihr Material verlieren soll.</source>
        <translation>Click the surface whose material you want to remove.</translation>
    </message>
    <message>
        <source>Licht bewegen</source>
        <translation>Move light</translation>
    </message>
    <message>
        <source>Ziehen Sie eine Lichtquelle an ihren Platz.</source>
        <translation>Drag a light into place.</translation>
    </message>
    <message>
        <source>Ziehen Sie Objekte aus dem Katalog in den Raum. Ein Klick wählt eines aus.</source>
        <translation>Drag objects from the catalogue into the room. A click selects one.</translation>
    </message>
    <message>
        <source>Bewegen</source>
        <translation>Move</translation>
    </message>
    <message>
        <source>Ziehen Sie ein Objekt an seinen Platz.</source>
        <translation>Drag an object into place.</translation>
    </message>
    <message>
        <source>Drehen</source>
        <translation>Rotate</translation>
    </message>
    <message>
        <source>Ziehen Sie an einem Objekt, um es zu drehen.</source>
        <translation>Drag an object to rotate it.</translation>
    </message>
    <message>
        <source>Ziehen Sie ein Objekt größer oder kleiner.</source>
        <translation>Drag an object to make it larger or smaller.</translation>
    </message>
    <message>
        <source>Löschen</source>
        <translation>Delete</translation>
    </message>
    <message>
        <source>Klicken Sie das Objekt an, das gelöscht werden soll.</source>
        <translation>Click the object that you want to delete.</translation>
    </message>
    <message>
        <source>Auswahl zurücksetzen</source>
        <translation>Reset selection</translation>
    </message>
    <message>
        <source>Gibt den ausgewählten Objekten ihre ursprüngliche Größe und Drehung.</source>
        <translation>Gives the selected objects their original size and rotation.</translation>
    </message>
    <message>
        <source>Auswahl löschen</source>
        <translation>Delete selection</translation>
    </message>
    <message>
        <source>Löscht, was ausgewählt ist.</source>
        <translation>Deletes what is selected.</translation>
    </message>
    <message>
        <source>Kollisionen</source>
        <translation>Collisions</translation>
    </message>
    <message>
        <source>Objekte stoßen an die Wände an.</source>
        <translation>Objects stop at the walls.</translation>
    </message>
    <message>
        <source>Umsetzen</source>
        <translation>Relocate</translation>
    </message>
    <message>
        <source>Objekte lassen sich auf eine andere Fläche oder ein anderes Objekt ziehen.</source>
        <translation>Objects can be dragged onto another surface or another object.</translation>
    </message>
</context>
<context>
    <name>Brenlix::Actions</name>
    <message>
        <source>Wandkette öffnen</source>
        <translation>Open walls</translation>
    </message>
    <message>
        <source>Entfernt die letzte Wand, um weiterzuzeichnen.</source>
        <translation>Removes the last wall, so that you can go on drawing.</translation>
    </message>
</context>
<context>
    <name>Brenlix::Application</name>
    <message>
        <source>Start nicht möglich</source>
        <translation>Unable to start</translation>
    </message>
    <message>
        <source>Das Programm läuft bereits, antwortet aber nicht. Bitte beenden Sie es und starten Sie es neu.</source>
        <translation>The program is already running, but doesn&apos;t respond. Please close it and start it again.</translation>
    </message>
    <message>
        <source>Ein Fehler ist aufgetreten.::Die Aktion wurde abgebrochen.</source>
        <translation>Something went wrong.::The action was cancelled.</translation>
    </message>
    <message>
        <source>Ein schwerer Fehler ist aufgetreten. Das Programm muss beendet werden.</source>
        <translation>A serious error has occurred. The program has to close.</translation>
    </message>
    <message>
        <source>Ihre Arbeit wird Ihnen beim nächsten Start wieder angeboten.</source>
        <translation>You can restore your work at the next start.</translation>
    </message>
    <message>
        <source>Schwerer Fehler</source>
        <translation>Serious error</translation>
    </message>
    <message>
        <source>Initialisiere Log.</source>
        <translation>Opening the log.</translation>
    </message>
</context>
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
        <source>Mehr als %1 Lichtquellen können nicht erstellt werden</source>
        <translation>There can&apos;t be more than %1 lights</translation>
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
    <name>Brenlix::DockController</name>
    <message>
        <source>Grundriss</source>
        <translation>Floor plan</translation>
    </message>
    <message>
        <source>Objekteigenschaften</source>
        <translation>Object properties</translation>
    </message>
    <message>
        <source>Sonne und Umgebung</source>
        <translation>Sun and surroundings</translation>
    </message>
    <message>
        <source>Licht</source>
        <translation>Light</translation>
    </message>
    <message>
        <source>Informationen zum Objekt</source>
        <translation>About the object</translation>
    </message>
    <message>
        <source>Informationen zum Material</source>
        <translation>About the material</translation>
    </message>
</context>
<context>
    <name>Brenlix::FloorplanController</name>
    <message>
        <source>Wandkette schließen::Ein Raum braucht mindestens 3 Wandpunkte.</source>
        <translation>Close walls::A room needs at least 3 corners.</translation>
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
    <name>Brenlix::GUI::ChooseColorWidget</name>
    <message>
        <source>Farbe</source>
        <translation>Colour</translation>
    </message>
    <message>
        <source>Sättigung</source>
        <translation>Saturation</translation>
    </message>
    <message>
        <source>Helligkeit</source>
        <translation>Brightness</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::EnvironmentSettingsWidget</name>
    <message>
        <source>Sonnenlicht</source>
        <translation>Sunlight</translation>
    </message>
    <message>
        <source>Erweitertes Sonnenlicht</source>
        <translation>Advanced sunlight</translation>
    </message>
    <message>
        <source>Umgebungs Themen</source>
        <translation>Surroundings</translation>
    </message>
    <message>
        <source>Umgebungslicht</source>
        <translation>Ambient light</translation>
    </message>
    <message>
        <source>Voreinstellung</source>
        <translation>Preset</translation>
    </message>
    <message>
        <source>An / Aus</source>
        <translation>On / off</translation>
    </message>
    <message>
        <source>Himmelsrichtung</source>
        <translation>Direction</translation>
    </message>
    <message>
        <source>Sonnenhöhe</source>
        <translation>Sun height</translation>
    </message>
    <message>
        <source>Umgebungen</source>
        <translation>Themes</translation>
    </message>
    <message>
        <source>Umgebung immer zeigen</source>
        <translation>Always show them</translation>
    </message>
    <message>
        <source>Boden An / Aus</source>
        <translation>Ground on / off</translation>
    </message>
    <message>
        <source>Umgebungslicht zurücksetzen</source>
        <translation>Reset the ambient light</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::FloorplanPropertiesWidget</name>
    <message>
        <source>Grundrissoptionen</source>
        <translation>Floor plan options</translation>
    </message>
    <message>
        <source>Wandsegment</source>
        <translation>Wall</translation>
    </message>
    <message>
        <source>Wandpunkt</source>
        <translation>Corner</translation>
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
        <translation>Soft shading in corners</translation>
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
    <name>Brenlix::GUI::LightOptionWidget</name>
    <message>
        <source>Licht</source>
        <translation>Light</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::LightSettingsWidget</name>
    <message>
        <source>Lichteinstellungen</source>
        <translation>Light settings</translation>
    </message>
    <message>
        <source>Erweiterte Lichteinstellungen</source>
        <translation>Advanced light settings</translation>
    </message>
    <message>
        <source>Voreinstellung</source>
        <translation>Preset</translation>
    </message>
    <message>
        <source>Schattenwurf</source>
        <translation>Shadows</translation>
    </message>
    <message>
        <source>Himmelsrichtung</source>
        <translation>Direction</translation>
    </message>
    <message>
        <source>Neigung</source>
        <translation>Tilt</translation>
    </message>
    <message>
        <source>Fokus</source>
        <translation>Focus</translation>
    </message>
    <message>
        <source>Lichtkegel</source>
        <translation>Cone</translation>
    </message>
    <message>
        <source>Lichtstärke</source>
        <translation>Intensity</translation>
    </message>
    <message>
        <source>Farbtemperatur</source>
        <translation>Temperature</translation>
    </message>
    <message>
        <source>Farbfilter</source>
        <translation>Colour filter</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::LightsManagementWidget</name>
    <message>
        <source>Lichtquellen</source>
        <translation>Lights</translation>
    </message>
    <message>
        <source>Punktlicht hinzufügen</source>
        <translation>Add a point light</translation>
    </message>
    <message>
        <source>Spot hinzufügen</source>
        <translation>Add a spot light</translation>
    </message>
    <message>
        <source>Lichtquelle löschen</source>
        <translation>Delete the light</translation>
    </message>
    <message>
        <source>Lichtobjekte anzeigen und bewegen</source>
        <translation>Show and move the lights</translation>
    </message>
    <message>
        <source>Kamera zum Lichtobjekt drehen</source>
        <translation>Turn the camera to the light</translation>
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
    <message>
        <source>Feedback</source>
        <translation>Feedback</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::NoSelectionWidget</name>
    <message>
        <source>keine
Auswahl
vorhanden</source>
        <translation>nothing
is
selected</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::NumberField</name>
    <message>
        <source>Nicht übernommen::Geben Sie zum Beispiel %1 ein.</source>
        <translation>Not accepted::Type %1, for example.</translation>
    </message>
    <message>
        <source>Nicht übernommen::Möglich sind %1 bis %2.</source>
        <translation>Not accepted::It can be %1 to %2.</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::ObjectPropertiesWidget</name>
    <message>
        <source>Größe</source>
        <translation>Size</translation>
    </message>
    <message>
        <source>Drehen</source>
        <translation>Rotate</translation>
    </message>
    <message>
        <source>Position</source>
        <translation>Position</translation>
    </message>
    <message>
        <source>Eigenschaften</source>
        <translation>Properties</translation>
    </message>
    <message>
        <source>Objekt kann nicht
 skaliert werden</source>
        <translation>This object can&apos;t
be scaled</translation>
    </message>
    <message>
        <source>Breite</source>
        <translation>Width</translation>
    </message>
    <message>
        <source>Höhe</source>
        <translation>Height</translation>
    </message>
    <message>
        <source>Tiefe</source>
        <translation>Depth</translation>
    </message>
    <message>
        <source>Originalgröße wiederherstellen</source>
        <translation>Restore the original size</translation>
    </message>
    <message>
        <source>Kippen</source>
        <translation>Tilt</translation>
    </message>
    <message>
        <source>Rollen</source>
        <translation>Roll</translation>
    </message>
    <message>
        <source>Alle Drehungen zurücksetzen</source>
        <translation>Reset all rotations</translation>
    </message>
    <message>
        <source>Benötigter Platz</source>
        <translation>Space needed</translation>
    </message>
    <message>
        <source>Verfügbarer Platz</source>
        <translation>Space available</translation>
    </message>
    <message>
        <source>Kamera zum Objekt drehen</source>
        <translation>Turn the camera to the object</translation>
    </message>
    <message>
        <source>Vertikal zentrieren</source>
        <translation>Centre vertically</translation>
    </message>
    <message>
        <source>Horizontal zentrieren</source>
        <translation>Centre horizontally</translation>
    </message>
    <message>
        <source>Oben ausrichten</source>
        <translation>Align at the top</translation>
    </message>
    <message>
        <source>Rechts ausrichten</source>
        <translation>Align at the right</translation>
    </message>
    <message>
        <source>Unten ausrichten</source>
        <translation>Align at the bottom</translation>
    </message>
    <message>
        <source>Links ausrichten</source>
        <translation>Align at the left</translation>
    </message>
    <message>
        <source>Abstand</source>
        <translation>Distance</translation>
    </message>
    <message>
        <source>Objektname</source>
        <translation>Name</translation>
    </message>
    <message>
        <source>Elternobjekt</source>
        <translation>Parent</translation>
    </message>
    <message>
        <source>Kindobjekte</source>
        <translation>Children</translation>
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
    <name>Brenlix::GUI::PositionFields</name>
    <message>
        <source>x</source>
        <translation>x</translation>
    </message>
    <message>
        <source>y</source>
        <translation>y</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::RoomPropertiesWidget</name>
    <message>
        <source>Raumhöhe</source>
        <translation>Room height</translation>
    </message>
    <message>
        <source>Wandstärke</source>
        <translation>Wall thickness</translation>
    </message>
    <message>
        <source>Sockelleisten</source>
        <translation>Skirting</translation>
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
    <name>Brenlix::GUI::WallPointPropertiesWidget</name>
    <message>
        <source>Vorheriger</source>
        <translation>Previous</translation>
    </message>
    <message>
        <source>Nächster</source>
        <translation>Next</translation>
    </message>
</context>
<context>
    <name>Brenlix::GUI::WallPropertiesWidget</name>
    <message>
        <source>Vom linken Ende aus messen</source>
        <translation>Measure from the left end</translation>
    </message>
    <message>
        <source>Von der Mitte aus messen</source>
        <translation>Measure from the middle</translation>
    </message>
    <message>
        <source>Vom rechten Ende aus messen</source>
        <translation>Measure from the right end</translation>
    </message>
    <message>
        <source>Vorherige</source>
        <translation>Previous</translation>
    </message>
    <message>
        <source>Nächste</source>
        <translation>Next</translation>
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
    <message>
        <source>Downloadfehler</source>
        <translation>Download failed</translation>
    </message>
    <message>
        <source>Es ist ein Fehler beim herunterladen des Materials aufgetreten.</source>
        <translation>The material could not be downloaded.</translation>
    </message>
    <message>
        <source>Materialfehler</source>
        <translation>Faulty material</translation>
    </message>
    <message>
        <source>Das Material konnte nicht erstellt werden.</source>
        <translation>The material could not be created.</translation>
    </message>
</context>
<context>
    <name>Brenlix::GraphicsController</name>
    <message>
        <source>Grafikkarte</source>
        <translation>Graphics card</translation>
    </message>
    <message>
        <source>Ihre Grafikkarte erlaubt nur eine einfache Darstellung.</source>
        <translation>Your graphics card allows only a simple picture.</translation>
    </message>
    <message>
        <source>Ihre Grafikkarte unterstützt nicht alle Effekte.</source>
        <translation>Your graphics card doesn&apos;t support all effects.</translation>
    </message>
    <message>
        <source>Ein neuerer Grafiktreiber kann helfen.</source>
        <translation>A newer graphics driver may help.</translation>
    </message>
    <message>
        <source>Neustart</source>
        <translation>Restart</translation>
    </message>
    <message>
        <source>Qualität und Kantenglättung ändern sich erst nach einem Neustart. Soll das Programm jetzt neu gestartet werden?</source>
        <translation>Quality and antialiasing change only after a restart. Do you want to restart the program now?</translation>
    </message>
</context>
<context>
    <name>Brenlix::GroundPlotController</name>
    <message>
        <source>Hintergrundbild laden</source>
        <translation>Load background image</translation>
    </message>
    <message>
        <source>Bilder</source>
        <translation>Images</translation>
    </message>
    <message>
        <source>Das Bild konnte nicht geladen werden. Bitte wählen Sie eine PNG-, JPEG- oder BMP-Datei.</source>
        <translation>The image could not be loaded. Please choose a PNG, JPEG or BMP file.</translation>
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
    <name>Brenlix::MeasurementManager</name>
    <message>
        <source>Millimeter</source>
        <translation>millimetres</translation>
    </message>
    <message>
        <source>Zentimeter</source>
        <translation>centimetres</translation>
    </message>
    <message>
        <source>Meter</source>
        <translation>metres</translation>
    </message>
    <message>
        <source>Inch</source>
        <translation>inches</translation>
    </message>
    <message>
        <source>Fuß</source>
        <translation>feet</translation>
    </message>
    <message>
        <source>Quadratmeter</source>
        <translation>square metres</translation>
    </message>
    <message>
        <source>Quadratfuß</source>
        <translation>square feet</translation>
    </message>
    <message>
        <source>Kubikmeter</source>
        <translation>cubic metres</translation>
    </message>
    <message>
        <source>Kubikfuß</source>
        <translation>cubic feet</translation>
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
    <name>Brenlix::OptionsManager</name>
    <message>
        <source>Ungültiger Ordner</source>
        <translation>Invalid folder</translation>
    </message>
    <message>
        <source>In den Ordner „%1“ kann nicht geschrieben werden. Bitte geben Sie den vollständigen Pfad eines beschreibbaren Ordners an.</source>
        <translation>The folder “%1” can&apos;t be written to. Please give the full path of a writable folder.</translation>
    </message>
    <message>
        <source>Daten löschen</source>
        <translation>Delete the data</translation>
    </message>
    <message>
        <source>Sie werden dabei abgemeldet. Sollen die Cookies gelöscht werden?</source>
        <translation>This signs you out. Do you want to delete the cookies?</translation>
    </message>
    <message>
        <source>Das geöffnete Projekt wird dabei geschlossen. Sollen die heruntergeladenen Daten gelöscht werden?</source>
        <translation>This closes the open project. Do you want to delete the downloaded data?</translation>
    </message>
    <message>
        <source>Ordner nicht erreichbar</source>
        <translation>Folder out of reach</translation>
    </message>
    <message>
        <source>Ihr Ordner „%1“ ist nicht erreichbar. Das Programm benutzt solange „%2“.</source>
        <translation>Your folder “%1” is out of reach. Until it is back, the program uses “%2”.</translation>
    </message>
    <message>
        <source>Einstellungen</source>
        <translation>Settings</translation>
    </message>
    <message>
        <source>Ihre Einstellungen lassen sich nicht speichern. Bitte prüfen Sie, ob der Datenträger voll ist und ob in den Ordner „%1“ geschrieben werden kann.</source>
        <translation>Your settings can&apos;t be saved. Please check whether the disk is full and whether the folder “%1” can be written to.</translation>
    </message>
    <message>
        <source>Die heruntergeladenen Daten bleiben im bisherigen Ordner, weil sie sich nicht nach „%1“ kopieren lassen. Bitte prüfen Sie, ob dort genug Platz ist.</source>
        <translation>The downloaded data stays in the present folder, since it can&apos;t be copied to “%1”. Please check whether there is enough room there.</translation>
    </message>
</context>
<context>
    <name>Brenlix::PROJECTMANAGER::Autosave</name>
    <message>
        <source>Automatische Sicherung</source>
        <translation>Automatic save</translation>
    </message>
    <message>
        <source>Die automatische Sicherung ist fehlgeschlagen. Bitte speichern Sie Ihr Projekt selbst.</source>
        <translation>The automatic save has failed. Please save your project yourself.</translation>
    </message>
    <message>
        <source>Projekt wiederherstellen</source>
        <translation>Restore project</translation>
    </message>
    <message>
        <source>Es gibt ungespeicherte Änderungen an „%1“ vom %2. Sollen sie wiederhergestellt werden?</source>
        <translation>There are unsaved changes to “%1” from %2. Do you want to restore them?</translation>
    </message>
    <message>
        <source>Das Projekt wurde seitdem gespeichert und bleibt, wie es ist. Die Änderungen kommen als eigenes Projekt zurück.</source>
        <translation>The project has been saved since then, and stays as it is. The changes come back as a project of their own.</translation>
    </message>
    <message>
        <source>Später</source>
        <translation>Later</translation>
    </message>
    <message>
        <source>Verwerfen</source>
        <translation>Discard</translation>
    </message>
</context>
<context>
    <name>Brenlix::PROJECTMANAGER::PhotoController</name>
    <message>
        <source>Foto</source>
        <translation>Photo</translation>
    </message>
    <message>
        <source>Bild berechnen.</source>
        <translation>Render the picture.</translation>
    </message>
    <message>
        <source>Das Foto konnte nicht erstellt werden.</source>
        <translation>The photo could not be taken.</translation>
    </message>
    <message>
        <source>Foto gespeichert.::%1</source>
        <translation>Photo saved.::%1</translation>
    </message>
    <message>
        <source>Das Foto konnte nicht gespeichert werden. Bitte prüfen Sie den Ordner %1</source>
        <translation>The photo could not be saved. Please check the folder %1</translation>
    </message>
    <message>
        <source>360°-Ansicht</source>
        <translation>360° view</translation>
    </message>
    <message>
        <source>Die 360°-Ansicht konnte nicht erstellt werden.</source>
        <translation>The 360° view could not be made.</translation>
    </message>
    <message>
        <source>Die 360°-Ansicht wird beim gespeicherten Projekt abgelegt. Soll es jetzt gespeichert werden?</source>
        <translation>The 360° view is kept with the saved project. Do you want to save it now?</translation>
    </message>
    <message>
        <source>Bilder berechnen.</source>
        <translation>Render the pictures.</translation>
    </message>
    <message>
        <source>Bilder hochladen.</source>
        <translation>Upload the pictures.</translation>
    </message>
</context>
<context>
    <name>Brenlix::PROJECTMANAGER::WorkSpaceManager</name>
    <message>
        <source>Projekt speichern</source>
        <translation>Save project</translation>
    </message>
    <message>
        <source>Name des Projekts:</source>
        <translation>Name of the project:</translation>
    </message>
    <message>
        <source>Das Projekt wurde nicht exportiert.</source>
        <translation>The project has not been exported.</translation>
    </message>
    <message>
        <source>Ungespeicherte Änderungen</source>
        <translation>Unsaved changes</translation>
    </message>
    <message>
        <source>Das Projekt wurde geändert. Sollen die Änderungen gespeichert werden?</source>
        <translation>The project has been changed. Do you want to save the changes?</translation>
    </message>
    <message>
        <source>Das Projekt wurde nicht gespeichert. Strg+Z nimmt die letzte Änderung zurück.</source>
        <translation>The project has not been saved. Ctrl+Z undoes the last change.</translation>
    </message>
    <message>
        <source>Verwerfen</source>
        <translation>Discard</translation>
    </message>
    <message>
        <source>Für später behalten</source>
        <translation>Keep for later</translation>
    </message>
    <message>
        <source>Fehler beim Speichern</source>
        <translation>Saving failed</translation>
    </message>
    <message>
        <source>Das Projekt wurde inzwischen auch woanders geändert und gespeichert. Dieser Stand bleibt, wie er ist. Sollen Ihre Änderungen als eigenes Projekt gespeichert werden?</source>
        <translation>The project has meanwhile been changed and saved elsewhere, too. That version stays as it is. Do you want to save your changes as a project of their own?</translation>
    </message>
    <message>
        <source>Das Projekt konnte nicht gespeichert werden.</source>
        <translation>The project could not be saved.</translation>
    </message>
    <message>
        <source>Projekt laden</source>
        <translation>Load project</translation>
    </message>
    <message>
        <source>Fehler beim Laden</source>
        <translation>Loading failed</translation>
    </message>
    <message>
        <source>Das Projekt konnte nicht geladen werden.</source>
        <translation>The project could not be loaded.</translation>
    </message>
    <message>
        <source>Projekt gespeichert.</source>
        <translation>Project saved.</translation>
    </message>
    <message>
        <source>Projekt hochladen.</source>
        <translation>Upload the project.</translation>
    </message>
    <message>
        <source>Projekt herunterladen.</source>
        <translation>Download the project.</translation>
    </message>
    <message>
        <source>Raumstruktur lesen.</source>
        <translation>Read the room.</translation>
    </message>
    <message>
        <source>Objekte laden.</source>
        <translation>Load the objects.</translation>
    </message>
    <message>
        <source>Umgebung herunterladen.</source>
        <translation>Download the surroundings.</translation>
    </message>
    <message>
        <source>Texturen laden.</source>
        <translation>Load the textures.</translation>
    </message>
    <message>
        <source>Projekt konvertieren.</source>
        <translation>Convert the project.</translation>
    </message>
    <message>
        <source>3D-Szene erstellen.</source>
        <translation>Create the 3D scene.</translation>
    </message>
    <message>
        <source>Soll es zur Fehlersuche an den Server gesendet werden?</source>
        <translation>Do you want to send it to the server, so that the fault can be found?</translation>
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
    <name>Brenlix::ServerController</name>
    <message>
        <source>Benutzername oder Passwort ist falsch.</source>
        <translation>The user name or the password is wrong.</translation>
    </message>
    <message>
        <source>Start nicht möglich</source>
        <translation>Unable to start</translation>
    </message>
    <message>
        <source>Der eingebaute Server lässt sich nicht starten. Bitte prüfen Sie, ob der Ordner %1 beschreibbar ist und kein anderes Programm ihn benutzt.

%2</source>
        <translation>The built-in server can&apos;t be started. Please check that the folder %1 is writable and that no other program uses it.

%2</translation>
    </message>
    <message>
        <source>Neue Version</source>
        <translation>New version</translation>
    </message>
    <message>
        <source>Die Version %1 wurde heruntergeladen. Sie finden sie hier:
%2</source>
        <translation>Version %1 has been downloaded. You will find it here:
%2</translation>
    </message>
</context>
<context>
    <name>Brenlix::ToolController</name>
    <message>
        <source>Grundriss</source>
        <translation>Floor plan</translation>
    </message>
    <message>
        <source>Wände &amp;&amp; Böden</source>
        <translation>Walls &amp;&amp; floors</translation>
    </message>
    <message>
        <source>Einrichten</source>
        <translation>Furnish</translation>
    </message>
    <message>
        <source>Wände</source>
        <translation>Walls</translation>
    </message>
    <message>
        <source>Hintergrundbild</source>
        <translation>Background image</translation>
    </message>
    <message>
        <source>Flächen</source>
        <translation>Surfaces</translation>
    </message>
    <message>
        <source>Objekte</source>
        <translation>Objects</translation>
    </message>
    <message>
        <source>Auswahl</source>
        <translation>Selection</translation>
    </message>
    <message>
        <source>Platzieren</source>
        <translation>Placing</translation>
    </message>
    <message>
        <source>Rückgängig</source>
        <translation>Undo</translation>
    </message>
    <message>
        <source>Wiederholen</source>
        <translation>Redo</translation>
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
        <source>Mehr als %1 Lichtquellen können nicht im Raum angezeigt werden</source>
        <translation>A room can&apos;t show more than %1 lights</translation>
    </message>
    <message>
        <source>Projekt erfolgreich geladen.</source>
        <translation>Project loaded.</translation>
    </message>
    <message>
        <source>Projekt unvollständig geladen. Fehlende Artikel und Umgebungen: %1</source>
        <translation>Project loaded in part. Missing items and surroundings: %1</translation>
    </message>
    <message>
        <source>Projekt unvollständig geladen, es wird als neues gespeichert. Fehlende Artikel und Umgebungen: %1</source>
        <translation>Project loaded in part, it will be saved as a new one. Missing items and surroundings: %1</translation>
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
Please draw at least 3 corners before you switch to 3D.</translation>
    </message>
    <message>
        <source>Raum erstellen und Grundrissmodus verlassen?</source>
        <translation>Build the room and leave the floor plan?</translation>
    </message>
    <message>
        <source>Sie wechseln vom Grundrissmodus in den Objektmodus. Die Grundrissplanung ist damit abgeschlossen.
Nachträgliche Änderungen am Grundriss führen zum Verlust des aktuellen Planungsstandes. (Einrichtung, Möbel, Dekoration, usw.)</source>
        <translation>You are switching from the floor plan to furnishing. This completes the floor plan.
If you change it later, you will lose what is in the room (fittings, furniture, decoration and so on).</translation>
    </message>
    <message>
        <source>Änderungen am Raum?</source>
        <translation>Change the room?</translation>
    </message>
    <message>
        <source>Sie haben Wände oder Wandpunkte geändert. Soll das auf den Raum übertragen werden?</source>
        <translation>You have changed walls or corners. Do you want to change the room accordingly?</translation>
    </message>
    <message>
        <source>Dazu zählen auch Raumhöhe und Sockelleisten.</source>
        <translation>This includes the room&apos;s height and its skirting boards.</translation>
    </message>
    <message>
        <source>Ja: Der Raum wird neu gebaut und verliert seine Einrichtung.
Nein: Die Einrichtung bleibt, die Änderungen am Grundriss werden verworfen.
Abbrechen: Beides bleibt, wie es ist.</source>
        <translation>Yes: The room is built anew and loses its furnishings.
No: The furnishings stay, and the changes to the floor plan are discarded.
Cancel: Both stay as they are.</translation>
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
    <name>Brenlix::Workplace</name>
    <message>
        <source>Start nicht möglich</source>
        <translation>Unable to start</translation>
    </message>
    <message>
        <source>Eine Datei des Programms fehlt oder ist beschädigt. Bitte installieren Sie das Programm neu.

%1</source>
        <translation>A file of the program is missing or damaged. Please install the program again.

%1</translation>
    </message>
    <message>
        <source>Verbindung zum Server herstellen.</source>
        <translation>Connecting to the server.</translation>
    </message>
    <message>
        <source>Ressourcen initialisieren.</source>
        <translation>Preparing resources.</translation>
    </message>
    <message>
        <source>Fenster erstellen.</source>
        <translation>Creating the window.</translation>
    </message>
    <message>
        <source>Arbeitsplatz initialisieren.</source>
        <translation>Preparing the workspace.</translation>
    </message>
    <message>
        <source>Ressourcen laden.</source>
        <translation>Loading resources.</translation>
    </message>
    <message>
        <source>GUI initialisieren</source>
        <translation>Preparing the controls.</translation>
    </message>
    <message>
        <source>Lade Skin.</source>
        <translation>Loading the skin.</translation>
    </message>
    <message>
        <source>Interaktion initialisieren.</source>
        <translation>Preparing mouse and keyboard.</translation>
    </message>
    <message>
        <source>Grafik Engine starten.</source>
        <translation>Starting the graphics engine.</translation>
    </message>
    <message>
        <source>Die 3D-Grafik lässt sich nicht starten. Bitte prüfen Sie, ob ein Grafiktreiber mit OpenGL installiert ist. Näheres steht in der Logdatei in %1</source>
        <translation>The 3D graphics can&apos;t be started. Please check that a graphics driver with OpenGL is installed. See the log file in %1 for details.</translation>
    </message>
    <message>
        <source>Näheres steht in der Logdatei in %1</source>
        <translation>See the log file in %1 for details.</translation>
    </message>
    <message>
        <source>Ungespeicherte Änderungen</source>
        <translation>Unsaved changes</translation>
    </message>
    <message>
        <source>Ihre Änderungen lassen sich nicht sichern. Bitte prüfen Sie, ob der Datenträger voll ist. Wenn die Sitzung jetzt endet, gehen sie verloren.</source>
        <translation>Your changes can&apos;t be kept. Please check whether the disk is full. If the session ends now, they will be lost.</translation>
    </message>
    <message>
        <source>Sitzung beenden</source>
        <translation>End the session</translation>
    </message>
    <message>
        <source>Weiterarbeiten</source>
        <translation>Go on working</translation>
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
        <translation>The server could not carry out the request. See the log file for details.</translation>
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
    <name>CrashCheck</name>
    <message>
        <source>Fehlerbericht</source>
        <translation>Error report</translation>
    </message>
    <message>
        <source>Das Programm wurde beim letzten Mal nicht ordnungsgemäß beendet.
Soll ein Fehlerbericht mit den letzten Logdateien an den Server gesendet werden?</source>
        <translation>The program did not end properly last time.
Do you want to send an error report with the latest log files to the server?</translation>
    </message>
</context>
<context>
    <name>GUI::WindowManager</name>
    <message>
        <source>Es ist ein Fehler beim Download des Modells aufgetreten.</source>
        <translation>The model could not be downloaded.</translation>
    </message>
    <message>
        <source>Es ist ein Fehler beim Download des KMZ Modells aufgetreten. 
 Eventuell steht das ausgewählte KMZ Modell nicht im richtigen Format zur Verfügung.</source>
        <translation>The KMZ model could not be downloaded.
It may not be available in the right format.</translation>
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
        <source>Erstelle Licht %1/%2</source>
        <translation>Building light %1/%2</translation>
    </message>
    <message>
        <source>Erstelle Wand %1/%2</source>
        <translation>Building wall %1/%2</translation>
    </message>
    <message>
        <source>Erstelle Raum %1/%2</source>
        <translation>Building room %1/%2</translation>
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
        <source>Texturen, deren Bilder nicht gefunden wurden: %1</source>
        <translation>Textures whose images were not found: %1</translation>
    </message>
    <message>
        <source>Der Export ersetzt %1 Dateien in „%2“, zum Beispiel „%3“. Möchten Sie fortfahren?</source>
        <translation>The export replaces %1 files in “%2”, for example “%3”. Do you want to continue?</translation>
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
        <translation>Apply material.</translation>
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
        <source>Objekt umbenennen.</source>
        <translation>Rename object.</translation>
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
        <source>Für diese Wände ist zu wenig Platz: Verringern Sie die „Wandstärke“, bis ein Pfeiler oder das Ende einer Zwischenwand mehr als doppelt so breit ist.</source>
        <translation>There is too little space for these walls: reduce the “Wall thickness” until a pillar or the end of a partition is more than twice as wide.</translation>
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
        <source>Dafür ist zwischen den Wänden kein Platz.</source>
        <translation>There is no room for that between the walls.</translation>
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
    <message>
        <source>Wandkette schließen</source>
        <translation>Close walls</translation>
    </message>
    <message>
        <source>Wandkette öffnen</source>
        <translation>Open walls</translation>
    </message>
    <message>
        <source>3D-Warehaus-Objekt einladen.</source>
        <translation>Load an object from the 3D warehouse.</translation>
    </message>
    <message>
        <source>Lokales Objekt einladen.</source>
        <translation>Load a local object.</translation>
    </message>
    <message>
        <source>Objekt aus dem Katalog einladen.</source>
        <translation>Load an object from the catalogue.</translation>
    </message>
    <message>
        <source>Objekt laden</source>
        <translation>Load object</translation>
    </message>
    <message>
        <source>Objekt hinzufügen.</source>
        <translation>Add object.</translation>
    </message>
    <message>
        <source>Lese Objekt: </source>
        <translation>Reading object: </translation>
    </message>
    <message>
        <source>Objekt herunterladen.</source>
        <translation>Download the object.</translation>
    </message>
    <message>
        <source>Erzeuge Wanddurchbruch.</source>
        <translation>Cutting the opening.</translation>
    </message>
    <message>
        <source>Füge den Durchbruch der Szene hinzu.</source>
        <translation>Adding the opening to the scene.</translation>
    </message>
    <message>
        <source>Material herunterladen.</source>
        <translation>Download the material.</translation>
    </message>
    <message>
        <source>Wand texturieren.</source>
        <translation>Cover the surface.</translation>
    </message>
    <message>
        <source>Material laden</source>
        <translation>Load material</translation>
    </message>
    <message>
        <source>Lade Material.</source>
        <translation>Loading the material.</translation>
    </message>
    <message>
        <source>Material hinzufügen.</source>
        <translation>Add material.</translation>
    </message>
    <message>
        <source>Lese Material.</source>
        <translation>Reading the material.</translation>
    </message>
    <message>
        <source>Zur Szene hinzufügen.</source>
        <translation>Add to the scene.</translation>
    </message>
    <message>
        <source>Ändere Wandwinkel</source>
        <translation>Change wall angle</translation>
    </message>
    <message>
        <source>Ändere Wandlänge</source>
        <translation>Change wall length</translation>
    </message>
    <message>
        <source>Bewege Wand Referenzpunkt</source>
        <translation>Move the wall&apos;s reference point</translation>
    </message>
    <message>
        <source>Ändere Wandpunktreferenz</source>
        <translation>Change the wall&apos;s reference</translation>
    </message>
    <message>
        <source>Selektiere Wandpunkt</source>
        <translation>Select corner</translation>
    </message>
    <message>
        <source>Selektiere Wand</source>
        <translation>Select wall</translation>
    </message>
    <message>
        <source>Selektiere Raum</source>
        <translation>Select room</translation>
    </message>
    <message>
        <source>Lösche Selektion</source>
        <translation>Clear selection</translation>
    </message>
    <message>
        <source>Bewege Wandpunkt</source>
        <translation>Move corner</translation>
    </message>
    <message>
        <source>Der Raum ist geschlossen.::Klicken Sie auf eine Wand, um dort eine Ecke einzufügen.</source>
        <translation>The room is closed.::Click on a wall to insert a corner there.</translation>
    </message>
    <message>
        <source>Wandzug zeichnen.</source>
        <translation>Draw walls.</translation>
    </message>
    <message>
        <source>Wandpunkt einfügen</source>
        <translation>Add corner</translation>
    </message>
    <message>
        <source>Objekt löschen.</source>
        <translation>Delete object.</translation>
    </message>
    <message>
        <source>Wand/Wandpunkte löschen.</source>
        <translation>Delete walls or corners.</translation>
    </message>
    <message>
        <source>Entferne Wand</source>
        <translation>Remove wall</translation>
    </message>
    <message>
        <source>Entferne Wandpunkt</source>
        <translation>Remove corner</translation>
    </message>
    <message>
        <source>Verändere Raumhöhe</source>
        <translation>Change room height</translation>
    </message>
    <message>
        <source>Verändere Wandstärke</source>
        <translation>Change wall thickness</translation>
    </message>
    <message>
        <source>Verändere Sockelleistenhöhe</source>
        <translation>Change skirting height</translation>
    </message>
    <message>
        <source>Verändere Sockelleistendicke</source>
        <translation>Change skirting thickness</translation>
    </message>
    <message>
        <source>Schalte Sockelleisten ein/aus</source>
        <translation>Switch skirting on or off</translation>
    </message>
    <message>
        <source>Schalte Deckenflächen ein/aus</source>
        <translation>Switch ceilings on or off</translation>
    </message>
    <message>
        <source>Blaupause bewegen.</source>
        <translation>Move the background image.</translation>
    </message>
    <message>
        <source>Blaupause skalieren.</source>
        <translation>Scale the background image.</translation>
    </message>
    <message>
        <source>Verschiebe Hintergrundbild</source>
        <translation>Move background image</translation>
    </message>
    <message>
        <source>Skaliere Hintergrundbild</source>
        <translation>Scale background image</translation>
    </message>
    <message>
        <source>Licht bewegen.</source>
        <translation>Move light.</translation>
    </message>
    <message>
        <source>Fehler.::Das Licht kann aus dieser Kameraposition nicht bewegt werden.</source>
        <translation>Not possible.::The light can&apos;t be moved from this point of view.</translation>
    </message>
    <message>
        <source>Fenster und Türen können nicht in diese Richtung bewegt werden.</source>
        <translation>Windows and doors can&apos;t be moved in this direction.</translation>
    </message>
    <message>
        <source>Objekt kann hier nicht platziert werden.</source>
        <translation>The object can&apos;t be placed here.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt ist zu groß für diesen Platz.</source>
        <translation>This object is too large for this place.</translation>
    </message>
    <message>
        <source>Das Objekt ist zu groß für den Raum.::Mit „Skalieren“ können Sie es verkleinern.</source>
        <translation>This object is too large for the room.::With “Scale” you can make it smaller.</translation>
    </message>
    <message>
        <source>Es ist zu groß für diesen Platz. Ohne „Kollisionen“ können Sie es ablegen und verkleinern.</source>
        <translation>It&apos;s too large for this place. Without “Collisions” you can put it down and make it smaller.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht auf dem Boden platziert werden.</source>
        <translation>This object doesn&apos;t go on the floor.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht an der Decke platziert werden.</source>
        <translation>This object doesn&apos;t go on the ceiling.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht an der Wand platziert werden.</source>
        <translation>This object doesn&apos;t go on a wall.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht in einem Fenster platziert werden.</source>
        <translation>This object doesn&apos;t go in a window.</translation>
    </message>
    <message>
        <source>Dieses Objekt kann aus der gewählten Kameraperspektive nicht mit der Maus bewegt werden.</source>
        <translation>This object can&apos;t be moved with the mouse from this point of view.</translation>
    </message>
    <message>
        <source>Mit „Umsetzen“ oder gedrückter Strg-Taste ziehen Sie es von dort herunter.</source>
        <translation>Switch on “Relocate” or hold Ctrl to drag it off there.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht auf einem seiner Kindobjekte platziert werden.</source>
        <translation>An object can&apos;t be put on something that stands on it.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht auf einem Fenster oder einer Tür platziert werden.</source>
        <translation>This object doesn&apos;t go on a window or a door.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht auf einem Objekt platziert werden.</source>
        <translation>This object doesn&apos;t go on another object.</translation>
    </message>
    <message>
        <source>Das ausgewählte Objekt darf nicht auf der Grundfläche platziert werden.</source>
        <translation>This object doesn&apos;t go outside the room.</translation>
    </message>
    <message>
        <source>Wandzug verändern.</source>
        <translation>Change walls.</translation>
    </message>
    <message>
        <source>Bewege Wand</source>
        <translation>Move wall</translation>
    </message>
    <message>
        <source>Objekt verschieben.</source>
        <translation>Move object.</translation>
    </message>
    <message>
        <source>%1 rotieren.</source>
        <translation>Rotate %1.</translation>
    </message>
    <message>
        <source>Fenster und Türen können nicht rotiert werden.</source>
        <translation>Windows and doors can&apos;t be rotated.</translation>
    </message>
    <message>
        <source>Objekt skalieren.</source>
        <translation>Scale object.</translation>
    </message>
    <message>
        <source>Objekt gesperrt::Das gewählte Objekt kann nicht skaliert werden.</source>
        <translation>Fixed size::This object can&apos;t be scaled.</translation>
    </message>
    <message>
        <source>Das Bild „%1“ ist beschädigt oder zu groß. Das Modell bleibt dort weiß.</source>
        <translation>The image &quot;%1&quot; is damaged or too large. The model stays white there.</translation>
    </message>
    <message>
        <source>Das Modell „%1“ konnte nicht gelesen werden.</source>
        <translation>The model &quot;%1&quot; could not be read.</translation>
    </message>
    <message>
        <source>Es hängt an der Decke: Gehen Sie in den Raum und blicken Sie nach oben.</source>
        <translation>It hangs from the ceiling: walk into the room and look up.</translation>
    </message>
    <message>
        <source>Es hängt an der Decke: Blicken Sie nach oben.</source>
        <translation>It hangs from the ceiling: look up.</translation>
    </message>
    <message>
        <source>Das kann nicht eingefügt werden.::Eigene Modelle brauchen das Format 3DS oder KMZ.</source>
        <translation>This can&apos;t be inserted.::Models of your own need to be 3DS or KMZ files.</translation>
    </message>
    <message>
        <source>Das kann nicht eingefügt werden.::Der Server ist nicht erreichbar oder kennt es nicht.</source>
        <translation>This can&apos;t be inserted.::The server can&apos;t be reached or doesn&apos;t know it.</translation>
    </message>
    <message>
        <source>Das kann nicht eingefügt werden.::Wechseln Sie dafür zu „Wände &amp; Böden“.</source>
        <translation>This can&apos;t be inserted.::Switch to “Walls &amp; floors” for that.</translation>
    </message>
    <message>
        <source>Das kann nicht eingefügt werden.::Wechseln Sie dafür zu „Einrichten“.</source>
        <translation>This can&apos;t be inserted.::Switch to “Furnish” for that.</translation>
    </message>
    <message>
        <source>Grundriss ändern</source>
        <translation>Change floor plan</translation>
    </message>
    <message>
        <source>Es gehört an eine Wand: Zeigen Sie auf deren Oberseite, oder gehen Sie in den Raum.</source>
        <translation>It belongs on a wall: point at the top of one, or walk into the room.</translation>
    </message>
    <message>
        <source>Blicken Sie im Raum nach oben.</source>
        <translation>It hangs from the ceiling: walk into the room and look up.</translation>
    </message>
    <message>
        <source>Blicken Sie nach oben.</source>
        <translation>It hangs from the ceiling: look up.</translation>
    </message>
    <message>
        <source>Zeigen Sie oben auf eine Wand.</source>
        <translation>It belongs on a wall: point at the top of one, or walk into the room.</translation>
    </message>
    <message>
        <source>Es gehört an eine Wand.</source>
        <translation>It belongs on a wall.</translation>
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
