#pragma once

#include <QObject>
#include <string>

namespace Brenlix::RENDERHOST {

/// Puts the scene into a render window: for as long as it lives, the window shows "root_SceneManager" through
/// "main_Camera", whose picture keeps its proportions when the window changes its size.
class SceneBuilder : public QObject {
    Q_OBJECT

public:
    explicit SceneBuilder(const std::string& windowName);
    ~SceneBuilder() override;

private:
    std::string m_windowName;
};

} // namespace Brenlix::RENDERHOST
