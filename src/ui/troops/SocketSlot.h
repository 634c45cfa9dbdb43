// Shows one socket of a category of units: the buff in it, or what it takes to open it.
//     BoundGroups<SocketSlot> lst_Socket{"lst_Socket", SocketSlot::kMost};
//     ShowSockets(lst_Socket, EnumCategory::Soldier);
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "ui/buttons/UIButtonEx.h"

namespace game {

class SocketSlot {
public:
    static constexpr int kMost = 6;  // the most that a category can have; the table has the real number

    void Show(EnumCategory units, int slotNumber);
    void ShowCount(EnumCategory units, int slotNumber);  // the player's progress towards opening it
    bool IsOpen() const { return m_isOpen; }
    static constexpr double kUnlockSeconds = 2;
    void PlayUnlockEffect();  // the socket looks locked until the next Show
    bool IsUnlocking() const { return m_isUnlocking; }

    Bound<SceneObject> go_Lock{"go_Lock"}, go_Buff{"go_Buff"}, go_EffectRoot{"go_EffectRoot"};
    Bound<Label> lbl_Enhance{"go_Lock/lbl_Enhance"};  // "3/5"
    Bound<Label> lbl_Count{"go_Lock/lbl_Count"};      // the same in words
    Bound<Sprite> spr_Icon{"go_Buff/spr_Icon"}, spr_BG{"spr_BG"};
    Bound<Label> lbl_BuffName{"go_Buff/lbl_BuffName"}, lbl_BuffValue{"go_Buff/lbl_BuffValue"};
    Bound<Sprite> spr_Effct{"spr_Effct"}, spr_Light{"spr_Light"};
    Bound<SceneObject> go_Effect{"go_Effect"};  // shown while the buff changes
    Bound<UIButtonEx> btn_Socket{"btn_Socket"};

private:
    Ref<SceneObject> m_effect;
    bool m_isOpen = false, m_isUnlocking = false;
};

void ShowSockets(const BoundGroups<SocketSlot>& slots, EnumCategory units);

}  // namespace game
