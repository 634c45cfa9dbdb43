// Shows the price of a stage of the explore battles on its button, and checks whether the player can pay it.
//     ShowStagePrice(lbl_UseCount, stage);
//     if (CanPayForStage(stage)) SendHandle::SendGS_EXPLORE_BATTLE_START_REQ(…);
#pragma once

namespace engine {
class Label;
}

namespace game {
namespace gen {
struct COMMON_EXPLOREBATTLE_INFO_STAGE;
}

void ShowStagePrice(engine::Label* label, const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);
bool CanPayForStage(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);  // if not, offers what the player lacks

}  // namespace game
