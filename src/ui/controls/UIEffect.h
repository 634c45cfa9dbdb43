// Effects and slots that windows put under their own widgets.
#pragma once
#include <string_view>

#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace game::Util {

engine::SceneObject* CreateGUISlot(std::string_view slotName);  // null when there is no such template

// An effect as CLIENT_EFFECT_UI_INFO describes it; null for an unknown key.
engine::SceneObject* UIEffect(std::string_view effectKey);
engine::SceneObject* UIEffectTo(std::string_view effectKey, engine::SceneObject* parent);  // null without a parent
// The same, but turned as the table says, and also made without a parent.
engine::SceneObject* CreateUIEffect(std::string_view effectKey, engine::SceneObject* parent);
std::string_view GetUIEffectName(std::string_view effectKey);  // of its template

}  // namespace game::Util

namespace game {

// Plays once and is gone, also while the game stands still, and at the latest with who plays it:
//     run(PlayUIEffect(go_FX, "FX_UI_STORE"));
//     co_await PlayUIEffect(go_FX, "FX_UI_BOXOPEN");
//     run(PlayUIEffect(go_FX, "FX_UI_REWARD", "fx_ui_row"));  // a state of its animator that isn't called as it is
engine::Routine PlayUIEffect(engine::Ref<engine::SceneObject> at, std::string key, std::string state = {});

}  // namespace game
