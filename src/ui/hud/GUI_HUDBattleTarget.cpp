/*
 * Opens a mark over a unit and plays its animations by the row of its kind. BattleMark is the
 * handle that the battle holds: it opens the plate and passes later calls on through Plate(),
 * which drops them once that opening has ended. The plate closes itself after its last animation.
 */
#include "ui/hud/GUI_HUDBattleTarget.h"

#include "core/scene/AnimatorExtension.h"
#include "data/tables/CLIENT_BATTLE_HUD_INFO.h"
#include "engine/Named.h"
#include "world/WorldPlates.h"
#include "world/battle/BattleMark.h"

namespace game {

static const auto* RowOf(std::int64_t kind) {
    return CLIENT_BATTLE_HUD_INFO::Instance().GetTABLE(kind);
}

BattleMark::BattleMark(IWorldObjUI& unit, std::int64_t kind) {
    const auto* const row = RowOf(kind);
    WorldPlates* const plates = WorldPlates::Instance();
    if (!row || !plates) return;
    m_plate =
        plates->OpenHUD<GUI_HUDBattleTarget>(&unit, {.HUDKind = kind}, {.id = row->HUDName, .duplicatable = true});
    // The stamp tells this opening from later ones of the same plate object.
    if (m_plate) m_stamp = m_plate->OpenStamp();
}
GUI_HUDBattleTarget* BattleMark::Plate() const {
    // A plate may have been closed and opened again for another unit; its stamp then differs, and
    // the old handle must not select or close it.
    return m_plate && m_plate->IsOpened() && m_plate->OpenStamp() == m_stamp ? m_plate.get() : nullptr;
}
void BattleMark::Select() const {
    if (auto* const plate = Plate()) plate->OnSelect();
}
void BattleMark::Disappear() const {
    if (auto* const plate = Plate()) plate->OnDisappear();
}
void BattleMark::Close() const {
    if (auto* const plate = Plate()) plate->Close();
}

void GUI_HUDBattleTarget::OnBuilt() {
    TakeParam(m_param);
    m_Animator->ignoresTimeScale = true;
}
void GUI_HUDBattleTarget::OnOpened(const Param&) {
    AnimatorExtension::StopCallback(m_Animator);  // the mark may still be disappearing from another unit
    m_Animator->reset();
}

void GUI_HUDBattleTarget::OnSelect() {
    const auto* const row = RowOf(m_param.HUDKind);
    if (!row || row->SelectAnim.empty()) return;
    AnimatorExtension::StopCallback(m_Animator);  // a mark that was disappearing stays
    m_Animator->play(row->SelectAnim);
}
void GUI_HUDBattleTarget::OnDisappear() {
    const auto* const row = RowOf(m_param.HUDKind);
    // With no row or no last animation there is no callback to wait for, so the mark closes right
    // away.
    if (!row || row->DisappearAnim.empty()) return Close();
    AnimatorExtension::Play(m_Animator, row->DisappearAnim, false, {*this, [this](bool) { Close(); }});
}

static const Named<GUI_HUDBattleTarget> s_named;

}  // namespace game
