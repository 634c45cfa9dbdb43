// A hand that points at what the player should touch next for a mission. MissionGuideManager opens it for each step of
// the guide. The hand finds its place by itself, and hides while the player can't or needn't follow it.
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
    // The hand has one look for a Start step, and one for everything else.
    Bound<SceneObject> _MissionRoot{"FocusRoot/_MissionRoot"}, _ETCRoot{"FocusRoot/_ETCRoot"};

    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }

protected:
    void OnOpened(const Param& param) override;
    void OnLoop() override;

private:
    struct Target {
        const SceneObject* object = nullptr;  // null: the hand hides
        bool isOfStep = false;                // false: the first mission of a new chapter, or what blocks an upgrade
    };
    Target FindTarget() const;
    void Tell(const MissionGuideStep& step);

    std::set<std::pair<std::int64_t, std::int64_t>> m_told;  // the steps that have been explained
};

}  // namespace game
