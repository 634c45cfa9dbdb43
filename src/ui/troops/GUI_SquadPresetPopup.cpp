/*
 * Offers the numbered line-up places to save under: each button is bound to its index, drawn as
 * taken or free according to Util::HasPreset, and a tap passes that index to the caller's callback
 * and closes the popup.
 */
#include "ui/troops/GUI_SquadPresetPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_SquadPresetPopup::OnBuilt() {
    using Me = GUI_SquadPresetPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    for (int i = 0; i < Util::CONST_PRESET_MAX; ++i) {
        BindControlEvent(PresetObjects[static_cast<std::size_t>(i)].btn_Preset, &Me::OnClickPreset, i);
    }
}
void GUI_SquadPresetPopup::ShowAll() {
    for (int i = 0; i < Util::CONST_PRESET_MAX; ++i) {
        const PresetObject& preset = PresetObjects[static_cast<std::size_t>(i)];
        const bool isSaved = Util::HasPreset(i);
        Show(preset.go_SetOn, isSaved);
        Show(preset.go_NotSet, !isSaved);
    }
}
void GUI_SquadPresetPopup::OnClickPreset(int preset) {
    // The number counts from 0. A taken place is passed on without a question.
    m_param.chosen(preset);
    Close();
}

static const Named<GUI_SquadPresetPopup> s_named;

}  // namespace game
