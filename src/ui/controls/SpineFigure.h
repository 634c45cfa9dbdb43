// A character that moves, where a layout has room for one:
//     SpineFigure figure{"go_SpinePos"};
//     figure.Show(name);  // as often as you like; another name replaces it, "" takes it away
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
