// Creates effects and slots that windows put under their own widgets.
#pragma once
#include <string_view>

#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace game::Util {

engine::SceneObject* CreateGUISlot(std::string_view slotName);  // null when there is no such template

// An effect as CLIENT_EFFECT_UI_INFO describes it; null for an unknown key.
engine::SceneObject* UIEffect(std::string_view effectKey);
engine::SceneObject* UIEffectTo(std::string_view effectKey, engine::SceneObject* parent);  // null without a parent
// The same, but turned as the table says, and the parent may be null.
engine::SceneObject* CreateUIEffect(std::string_view effectKey, engine::SceneObject* parent);
std::string_view GetUIEffectName(std::string_view effectKey);  // name of its template

}  // namespace game::Util

namespace game {

// Plays an effect once and removes it, even while the game is paused. It also ends with the component that runs this:
//     run(PlayUIEffect(go_FX, "FX_UI_STORE"));
//     co_await PlayUIEffect(go_FX, "FX_UI_BOXOPEN");
//     run(PlayUIEffect(go_FX, "FX_UI_REWARD", "fx_ui_row"));  // if the state isn't named like the effect
engine::Routine PlayUIEffect(engine::Ref<engine::SceneObject> at, std::string key, std::string state = {});

}  // namespace game
