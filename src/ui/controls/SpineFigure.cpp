/*
 * Holds at most one spine object at a node and replaces it when the name changes.
 */
#include "ui/controls/SpineFigure.h"

#include "data/assets/ResourcesEx.h"
#include "data/settings/GamePath.h"
#include "engine/Renderer.h"

namespace game {

void SpineFigure::Show(std::string_view name) {
    // A name whose figure couldn't be created is tried again at the next call.
    if (m_figure && name == m_name) return;
    ResourcesEx::Destroy(m_figure);
    m_name = name;
    m_figure = name.empty() ? nullptr : ResourcesEx::Create(GamePath::Spine, name);
    if (!m_figure) return;
    m_figure->setParent(at);
    m_figure->localPosition = {};
    m_figure->localScale = {1, 1, 1};
    m_figure->setActive(true);
    const auto renderers = m_figure->getAll<engine::Renderer>(true);
    if (!renderers.empty()) renderers.front()->sortingOrder = 1;
}

}  // namespace game
