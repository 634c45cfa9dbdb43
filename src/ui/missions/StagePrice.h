// What a stage of an explore battle costs, on its button and when it is touched.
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
bool CanPayForStage(const gen::COMMON_EXPLOREBATTLE_INFO_STAGE& stage);  // else he is offered what he lacks

}  // namespace game
