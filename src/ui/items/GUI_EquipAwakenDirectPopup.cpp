/*
 * Replays an awakening whose result is already in the model. ShowBefore works back to the state
 * before the attempt and fills the fields that the routines read, so it has to run before Begin.
 * Play then waits, hides the skip button and branches into success, which adds the new options, or
 * failure, which fills the gauge. Skipping restarts the same routine in its fast form, without the
 * pauses.
 */
#include "ui/items/GUI_EquipAwakenDirectPopup.h"

#include <algorithm>

#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentTexts.h"
#include "ui/items/EquipmentOptions.h"

namespace game {

void GUI_EquipAwakenDirectPopup::OnBuilt() {
    NeedParam(m_param);
    (*m_ItemSlot)->SetCollider(false);
    BindControlEvent(btnSkip, &GUI_EquipAwakenDirectPopup::OnClickSkip);
}
void GUI_EquipAwakenDirectPopup::OnRefreshed(const Param& param, bool) {
    if (!param) return;
    ShowBefore();
    Show(btnSkip, true);
    Begin(false);
}
void GUI_EquipAwakenDirectPopup::OnClosed(bool) {
    m_playing.stop();
}

static const EquipmentAwakenRow* RowOf(std::int64_t kind, std::int32_t grade) {
    return COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance().GetTABLE(kind, grade);
}
// Shows the piece as it was before the attempt. Its data is already that of the result.
void GUI_EquipAwakenDirectPopup::ShowBefore() {
    const auto piece = User::EquipInventoryContainer().GetData(m_param.ItemID);
    if (!piece) return Close();
    // A success has already raised the grade, so a piece now at 3 is shown at 2. A failure leaves
    // the grade but has added points: with 30 points now and a gain of 10, the gauge starts at 20
    // and ends at 30, or at m_most if that is less.
    m_grade = piece->AwakenLv - (m_param.isAwakenSuccess ? 1 : 0);
    (*m_ItemSlot)
        ->MakeEquipment({.KIND = piece->Kind(), .level = piece->Level, .exp = piece->Exp, .awakenLv = m_grade});
    const EquipmentAwakenRow* const row = RowOf(piece->Kind(), m_grade);
    const std::int64_t gain = row ? row->Consume01Count : 0;
    m_most = row ? row->Consume01EXP : 0;
    m_before = piece->AwakenExp - (m_param.isAwakenSuccess ? 0 : gain);
    m_after = std::min(m_before + gain, m_most);
    gauge.Show(m_before, m_most);
    m_SheetOption->ClearAllItems();
}

void GUI_EquipAwakenDirectPopup::Begin(bool isFast) {
    m_playing.stop();
    m_playing = run(Play(isFast));
}
Routine GUI_EquipAwakenDirectPopup::Play(bool isFast) {
    constexpr float kUntilItShows = 2.667f;
    m_aniEffectMain->speed = isFast ? 5 : 1;
    if (!isFast) co_await seconds(kUntilItShows);
    // GUI_EquipmentAwakenPopup waits for this button to disappear before it draws the result, so
    // it must be hidden on the fast path too.
    Show(btnSkip, false);
    if (m_param.isAwakenSuccess) {
        co_await PlaySuccess(isFast);
    } else {
        co_await PlayFailure(isFast);
    }
}
Routine GUI_EquipAwakenDirectPopup::PlaySuccess(bool isFast) {
    m_aniEffectMain->play("fx_ui_equip_awaken_success");
    if (!isFast) co_await seconds(1.1f);
    const std::int32_t grade = m_grade + 1;
    const auto kind = static_cast<std::int64_t>(m_param.ItemID.KIND());
    (*m_ItemSlot)->SetAwaken(true, !RowOf(kind, grade + 1), grade);
    const EquipmentAwakenRow* const row = RowOf(kind, grade);
    if (!row) co_return;
    for (const ObjID& skill : row->Skills) {  // one after the other
        // The address tells the first skill from the others, so only the later ones are preceded
        // by a pause.
        if (!isFast && &skill != row->Skills.data()) co_await seconds(0.5f);
        const List<ObjID> skills(&skill, 1);
        m_SheetOption->AddItems<OptionBlock>(
            Util::GetAwakenOptionText(skills, skills, grade, Util::AwakenText::Result));
        m_SheetOption->SetViewPositionToItemAt(0);
    }
}
Routine GUI_EquipAwakenDirectPopup::PlayFailure(bool isFast) {
    constexpr int kSteps = 50;
    m_aniEffectMain->play("fx_ui_equip_awaken_fail");
    if (!isFast) co_await seconds(0.6f);
    // The fast form starts at the last step and draws the final points at once. Otherwise the
    // gauge takes 50 frames: with a gain of 10, step 25 stands 5 points above the start.
    for (int step = isFast ? kSteps : 1; step <= kSteps; ++step) {
        const std::int64_t gain = m_after - m_before;
        gauge.Show(static_cast<double>(m_before) + static_cast<double>(gain * step) / kSteps, m_most);
        co_await nextFrame();
    }
}

static const Named<GUI_EquipAwakenDirectPopup> s_named;

}  // namespace game
