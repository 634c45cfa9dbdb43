// Lets the contents of a box fly to where the player keeps them, over a background of its own, and closes by itself.
//     Open<GUI_BoxReward>({.rewards = opened.rewards});
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BoxReward final : public PopupDisplay {
public:
    struct PARAM {
        std::vector<ObjID> rewards;
    };

protected:
    void OnBuilt() override { NeedParam(m_param); }
    void OnRefreshed(const Param& param, bool opening) override;

private:
    Routine Reward();
    PARAM m_param;
    std::vector<ObjID> m_waiting;  // another box may be opened before these fly
    RoutineHandle m_rewarding;
};

}  // namespace game
