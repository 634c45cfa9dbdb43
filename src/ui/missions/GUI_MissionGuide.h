// A hand that points at what a mission asks the player to touch next. MissionGuideManager opens it for each of its
// steps; from then on it finds its place by itself, and hides while something speaks against it.
#pragma once
#include <set>

#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {
struct MissionGuideStep;

class GUI_MissionGuide final : public WindowDisplay {
public:
    Bound<SceneObject> FocusRoot{"FocusRoot"};
    Bound<Animator> FocusAnim{"FocusRoot/FocusAnim"};
    Bound<SceneObject> _MissionRoot{"FocusRoot/_MissionRoot"}, _ETCRoot{"FocusRoot/_ETCRoot"};  // its looks

    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }

protected:
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    struct Target {
        const SceneObject* object = nullptr;  // null: it hides
        bool isOfStep = false;  // else the first mission of a new chapter, or what keeps him from a building
    };
    Target FindTarget() const;
    void Tell(const MissionGuideStep& step);

    std::set<std::pair<std::int64_t, std::int64_t>> m_told;  // the steps that have been explained
};

}  // namespace game
