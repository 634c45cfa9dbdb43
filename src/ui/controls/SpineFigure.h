// Shows an animated character at a node of the layout:
//     SpineFigure figure{"go_SpinePos"};
//     figure.Show(name);  // may be called at any time; another name replaces the figure, "" removes it
#pragma once
#include "engine/Bound.h"

namespace game {

struct SpineFigure {
    engine::Bound<engine::SceneObject> at;

    explicit SpineFigure(const char* node) : at(node) {}
    void Show(std::string_view name);

private:
    std::string m_name;
    engine::Ref<engine::SceneObject> m_figure;
};

}  // namespace game
