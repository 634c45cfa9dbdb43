// The icon of an object on the field map while the player sees it from far away.
#pragma once
#include "world/field/WOViewField.h"
#include "world/graphics/InstancedRenderers.h"

namespace game {

// Numbers of the pictures in InstancingIcon.
enum class eWorldObjectIcon {
    IsleUser_Mine,
    IsleUser_Ally,
    IsleUser_Enemy,
    Guild_HQ,
    Guild_ControlTower,
    Resource_Food,
    Resource_Oil,
    Resource_Iron,
    Resource_Dollar,
    Mine_1,
    Mine_2,
    Mine_3,
    Outpost,
    City,
    Guild_HQ_Enemy,
    Guild_ControlTower_Enemy,
    City_Small,
    City_Capital,
    Resource_Gold_1,
    Resource_Gold_2,
};

class WOFViewIcon final : public WOViewField {
public:
    Bound<InstancingIcon> icon{"icon"};

    eWorldObjectIcon GetEnumIcon() const;
    void awake() override;
    void Refresh() override;
    void OnClick() override;

private:
    bool IsWanted() const;  // whether the player wants to see this icon
};

}  // namespace game
