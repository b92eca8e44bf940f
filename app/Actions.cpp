#include "app/Actions.h"

#include "gui/GuiElementFactory.h"

#include <QCoreApplication>

namespace Brenlix {

using GUI::GuiElementFactory;

namespace {

enum Kind {
    BUTTON, ///< what it does may be a job, which waits for its turn
    SWITCH,
    EDIT,        ///< a button that changes the project
    EDIT_SWITCH, ///< a switch that does
    TOOL,        ///< one of them is in the user's hand
    NAVIGATION   ///< one of them moves the camera
};

/// A key that users should know also gets a line in the help, `resources/pages/gestures-view.html`.
struct Description {
    Actions::Id id;
    const char* name; ///< the skin hangs its icon on it
    Kind kind;
    int key; ///< Ctrl and a letter, or else it finds open edits unfinished: see `KeyRouter::commandPressed`
    const char* text;
    const char* hint;
};

// clang-format off
constexpr Description DESCRIPTIONS[] = {
    {Actions::NEW_PROJECT, "action-new", BUTTON, Qt::CTRL + Qt::Key_N, QT_TRANSLATE_NOOP("Actions", "Neues Projekt"),
     QT_TRANSLATE_NOOP("Actions", "Beginnt mit einem leeren Grundriss.")},
    {Actions::OPEN_PROJECT, "action-open", SWITCH, Qt::CTRL + Qt::Key_O, QT_TRANSLATE_NOOP("Actions", "Öffnen"),
     QT_TRANSLATE_NOOP("Actions", "Zeigt Ihre gespeicherten Projekte.")},
    {Actions::SAVE, "action-save", BUTTON, Qt::CTRL + Qt::Key_S, QT_TRANSLATE_NOOP("Actions", "Speichern"),
     QT_TRANSLATE_NOOP("Actions", "Speichert das Projekt.")},
    {Actions::EXPORT_OBJ, "action-export", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Als OBJ exportieren"),
     QT_TRANSLATE_NOOP("Actions", "Schreibt Raum und Einrichtung für andere 3D-Programme in einen Ordner.")},
    {Actions::OPTIONS, "action-options", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Einstellungen"),
     QT_TRANSLATE_NOOP("Actions", "Maßeinheiten, Ordner und zwischengespeicherte Daten.")},
    {Actions::GRAPHICS, "action-graphics", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Grafik"),
     QT_TRANSLATE_NOOP("Actions", "Qualität und Tempo der 3D-Ansicht.")},
    {Actions::LANGUAGE, "action-language", BUTTON, 0, QT_TRANSLATE_NOOP("Actions", "English"),
     QT_TRANSLATE_NOOP("Actions", "Switches the program to English.")},
    {Actions::HELP, "action-help", BUTTON, Qt::Key_F1, QT_TRANSLATE_NOOP("Actions", "Hilfe"),
     QT_TRANSLATE_NOOP("Actions", "Erklärt die Bedienung.")},
    {Actions::QUIT, "action-quit", BUTTON, Qt::CTRL + Qt::Key_Q, QT_TRANSLATE_NOOP("Actions", "Beenden"),
     QT_TRANSLATE_NOOP("Actions", "Beendet das Programm.")},

    {Actions::QUICK_SAVE, "action-quick_save", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Speichern [Strg+S]"),
     QT_TRANSLATE_NOOP("Actions", "Speichert das Projekt.")},
    {Actions::PHOTO, "action-photo", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Foto"),
     QT_TRANSLATE_NOOP("Actions", "Speichert die Ansicht als Bild, so gut, wie die Grafikeinstellungen es erlauben.")},
    {Actions::PANORAMA, "action-panorama", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "360°-Ansicht"),
     QT_TRANSLATE_NOOP("Actions", "Erstellt einen Rundumblick vom Standort der Kamera aus.")},

    {Actions::FLY, "action-fly", NAVIGATION, 0, QT_TRANSLATE_NOOP("Actions", "Fliegen"),
     QT_TRANSLATE_NOOP("Actions", "Rechte Maustaste: umsehen. Mausrad oder W, A, S, D: bewegen.")},
    {Actions::WALK, "action-walk", NAVIGATION, 0, QT_TRANSLATE_NOOP("Actions", "Gehen"),
     QT_TRANSLATE_NOOP("Actions", "Rechte Maustaste: umsehen. Mausrad oder W, A, S, D: in Augenhöhe gehen.")},
    {Actions::FROM_ABOVE, "action-from_above", NAVIGATION, 0, QT_TRANSLATE_NOOP("Actions", "Von oben"),
     QT_TRANSLATE_NOOP("Actions", "Rechte Maustaste: verschieben. Mausrad: vergrößern und verkleinern.")},
    {Actions::RESET_CAMERA, "action-reset_camera", BUTTON, 0, QT_TRANSLATE_NOOP("Actions", "Kamera zurücksetzen"),
     QT_TRANSLATE_NOOP("Actions", "Bringt die Kamera an ihren Ausgangspunkt.")},
    {Actions::WIREFRAME, "action-wireframe", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Gitter"),
     QT_TRANSLATE_NOOP("Actions", "Zeigt alles als Gittermodell.")},
    {Actions::CLOSED_ROOM, "action-closed_room", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Außenwände"),
     QT_TRANSLATE_NOOP("Actions", "Zeigt die Wände auch von außen.")},
    {Actions::RENDER_NOW, "action-render_now", BUTTON, Qt::Key_F5, QT_TRANSLATE_NOOP("Actions", "Jetzt zeichnen"),
     QT_TRANSLATE_NOOP("Actions", "Zeichnet die Ansicht sofort in voller Qualität.")},

    {Actions::DRAW_WALLS, "action-draw_walls", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Zeichnen"),
     QT_TRANSLATE_NOOP("Actions", "Jeder Klick setzt einen Wandpunkt. Ein Klick auf den ersten schließt den Raum.")},
    {Actions::SELECT_WALL_POINT, "action-select_wall_point", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Auswählen"),
     QT_TRANSLATE_NOOP("Actions", "Klicken Sie einen Wandpunkt oder eine Wand an, oder ziehen Sie daran.")},
    {Actions::DELETE_WALL_POINT, "action-delete_wall_point", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Wandpunkt löschen"),
     QT_TRANSLATE_NOOP("Actions", "Klicken Sie den Wandpunkt an, der gelöscht werden soll.")},
    {Actions::CHAIN, "action-chain", EDIT_SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Wandkette schließen"),
     QT_TRANSLATE_NOOP("Actions", "Verbindet den letzten Wandpunkt mit dem ersten.")},
    {Actions::SNAPPING, "action-snapping", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Einrasten"),
     QT_TRANSLATE_NOOP("Actions", "Wandpunkte rasten an rechten Winkeln und Fluchtlinien ein.")},
    {Actions::LOAD_IMAGE, "action-load_image", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Laden"),
     QT_TRANSLATE_NOOP("Actions", "Legt das Bild eines Grundrisses zum Nachzeichnen unter.")},
    {Actions::REMOVE_IMAGE, "action-remove_image", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Entfernen"),
     QT_TRANSLATE_NOOP("Actions", "Entfernt das Hintergrundbild.")},
    {Actions::MOVE_IMAGE, "action-move_image", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Verschieben"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie das Hintergrundbild an seinen Platz.")},
    {Actions::SCALE_IMAGE, "action-scale_image", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Skalieren"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie das Hintergrundbild größer oder kleiner.")},
    {Actions::TURN_IMAGE_LEFT, "action-turn_image_left", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Links drehen"),
     QT_TRANSLATE_NOOP("Actions", "Dreht das Hintergrundbild um 90° nach links.")},
    {Actions::TURN_IMAGE_RIGHT, "action-turn_image_right", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Rechts drehen"),
     QT_TRANSLATE_NOOP("Actions", "Dreht das Hintergrundbild um 90° nach rechts.")},

    {Actions::SELECT_SURFACE, "action-select_surface", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Auswählen"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie ein Material aus dem Katalog auf Wand, Boden oder Decke.")},
    {Actions::REMOVE_MATERIAL, "action-remove_material", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Material entfernen"),
     QT_TRANSLATE_NOOP("Actions", "Klicken Sie die Fläche an, die ihr Material verlieren soll.")},
    {Actions::MOVE_LIGHT, "action-move_light", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Licht bewegen"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie eine Lichtquelle an ihren Platz.")},

    {Actions::SELECT_OBJECT, "action-select_object", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Auswählen"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie Objekte aus dem Katalog in den Raum. Ein Klick wählt eines aus.")},
    {Actions::MOVE_OBJECT, "action-move_object", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Bewegen"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie ein Objekt an seinen Platz.")},
    {Actions::ROTATE_OBJECT, "action-rotate_object", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Drehen"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie an einem Objekt, um es zu drehen.")},
    {Actions::SCALE_OBJECT, "action-scale_object", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Skalieren"),
     QT_TRANSLATE_NOOP("Actions", "Ziehen Sie ein Objekt größer oder kleiner.")},
    {Actions::DELETE_OBJECT, "action-delete_object", TOOL, 0, QT_TRANSLATE_NOOP("Actions", "Löschen"),
     QT_TRANSLATE_NOOP("Actions", "Klicken Sie das Objekt an, das gelöscht werden soll.")},
    {Actions::RESET_SELECTION, "action-reset_selection", EDIT, 0, QT_TRANSLATE_NOOP("Actions", "Auswahl zurücksetzen"),
     QT_TRANSLATE_NOOP("Actions", "Gibt den ausgewählten Objekten ihre ursprüngliche Größe und Drehung.")},
    {Actions::DELETE_SELECTION, "action-delete_selection", EDIT, Qt::Key_Delete, QT_TRANSLATE_NOOP("Actions", "Auswahl löschen"),
     QT_TRANSLATE_NOOP("Actions", "Löscht, was ausgewählt ist.")},
    {Actions::COLLISIONS, "action-collisions", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Kollisionen"),
     QT_TRANSLATE_NOOP("Actions", "Objekte stoßen an die Wände an.")},
    {Actions::RELOCATION, "action-relocation", SWITCH, 0, QT_TRANSLATE_NOOP("Actions", "Umsetzen"),
     QT_TRANSLATE_NOOP("Actions", "Objekte lassen sich auf eine andere Fläche oder ein anderes Objekt ziehen.")},
};
// clang-format on
static_assert(std::size(DESCRIPTIONS) == Actions::NUM_ACTIONS);

} // namespace

Actions* Actions::getInstance() {
    static Actions* const instance = new Actions;
    return instance;
}

Actions::Actions()
    : QObject(QCoreApplication::instance()), m_tools(GuiElementFactory::generateActionGroup(this, true, {})),
      m_edits(GuiElementFactory::generateActionGroup(this, false, {})) {
    QActionGroup* const navigations = GuiElementFactory::generateActionGroup(this, true, {});
    for (const Description& each : DESCRIPTIONS) {
        const bool checkable = each.kind != BUTTON && each.kind != EDIT;
        QAction* const action = m_actions[each.id] =
            GuiElementFactory::generateAction(this, QKeySequence(each.key), each.name, checkable, false);
        action->setAutoRepeat(false);
        if (each.kind == TOOL) m_tools->addAction(action);
        if (each.kind == NAVIGATION) navigations->addAction(action);
        if (each.kind == EDIT || each.kind == EDIT_SWITCH) m_edits->addAction(action);
    }
    connect(get(CHAIN), &QAction::toggled, this, &Actions::updateLanguage);
    updateLanguage();
}

void Actions::setEditingEnabled(bool enabled) {
    m_tools->setEnabled(enabled);
    m_edits->setEnabled(enabled);
}

void Actions::updateLanguage() {
    const auto translated = [](const char* text) { return QCoreApplication::translate("Actions", text); };
    for (const Description& each : DESCRIPTIONS)
        describe(get(each.id), translated(each.text), translated(each.hint));
    if (get(CHAIN)->isChecked())
        describe(get(CHAIN), tr("Wandkette öffnen"), tr("Entfernt die letzte Wand, um weiterzuzeichnen."));
}

void Actions::describe(QAction* action, const QString& text, const QString& hint) {
    const QString key = action->shortcut().toString(QKeySequence::NativeText);
    const QString title = key.isEmpty() ? text : QString("%1 [%2]").arg(text, key);
    action->setText(text);
    action->setToolTip(title);
    action->setWhatsThis(title + "::" + hint);
}

} // namespace Brenlix
