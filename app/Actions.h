#pragma once

#include <QAction>

#include <array>

namespace Brenlix {

/// The actions of the window, with their names, keys and texts. What they do is up to the controllers. Undo
/// and redo belong to the undo stack, and get all that from the `ToolController`. Controllers connect to
/// `triggered`, which only the user causes, so that they can check an action freely.
class Actions : public QObject {
    Q_OBJECT

public:
    enum Id {
        // The menu
        NEW_PROJECT,
        OPEN_PROJECT,
        SAVE,
        EXPORT_OBJ,
        OPTIONS,
        GRAPHICS,
        LANGUAGE,
        HELP,
        QUIT,
        // Beside the title
        QUICK_SAVE,
        PHOTO,
        PANORAMA,
        // The view
        FLY,
        WALK,
        FROM_ABOVE,
        RESET_CAMERA,
        WIREFRAME,
        CLOSED_ROOM, ///< shows the outer walls from outside too
        RENDER_NOW,
        // The floor plan
        DRAW_WALLS,
        SELECT_WALL_POINT,
        DELETE_WALL_POINT,
        CHAIN, ///< checked while the chain of walls is closed; its text follows
        SNAPPING,
        LOAD_IMAGE,
        REMOVE_IMAGE,
        MOVE_IMAGE,
        SCALE_IMAGE,
        TURN_IMAGE_LEFT,
        TURN_IMAGE_RIGHT,
        // Walls and floors
        SELECT_SURFACE,
        REMOVE_MATERIAL,
        MOVE_LIGHT,
        // Furnishing
        SELECT_OBJECT,
        MOVE_OBJECT,
        ROTATE_OBJECT,
        SCALE_OBJECT,
        DELETE_OBJECT,
        RESET_SELECTION,
        DELETE_SELECTION,
        COLLISIONS,
        RELOCATION,
        NUM_ACTIONS
    };

    static Actions* getInstance();

    QAction* get(Id id) const { return m_actions.at(id); }

    /// Switches all actions off that change the project. Each comes back as its controller has left it.
    void setEditingEnabled(bool enabled);

    void updateLanguage();

    /// Gives an action its text, and the "title [key]::hint" by which tool bars explain it.
    static void describe(QAction* action, const QString& text, const QString& hint);

private:
    Actions();

    std::array<QAction*, NUM_ACTIONS> m_actions{};
    QActionGroup* const m_tools;
    QActionGroup* const m_edits;
};

} // namespace Brenlix
