/*
 * Drives three popups for tactics. The first raises the level of one tactic: it works out how far
 * the points reach, sends a request and plays an effect once the event with the learned tactic
 * arrives. The second lists what a tactic requires, and a click on a requirement of the Lab
 * category closes it and moves the tree in the tactics window there. The third lets the player
 * pick a slot and hands it to a callback. The first two build CommanderTechs anew for their slot
 * at each draw, so they keep no levels of their own.
 */
#include "ui/player/GUI_TacticsPopups.h"

#include <algorithm>
#include <map>

#include "core/scene/AnimatorExtension.h"
#include "data/assets/ResourcesEx.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "ui/controls/UIEffect.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/GUI_CommanderTacticsWindow.h"
#include "ui/system/GUIScene.h"

namespace game {

// Learning a tactic

void GUI_TacticsCategoryPopup::OnBuilt() {
    using Me = GUI_TacticsCategoryPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_COMMANDER_ABILITY});
    // A limit rather than a target: Affordable ends earlier where the table has no further row or
    // the points run out.
    constexpr int kAll = 99;
    BindControlEvent(_Button_Get, &Me::OnClickLearn, 1);
    BindControlEvent(_Button_AllGet, &Me::OnClickLearn, kAll);
    ReceiveGameEvent(&Me::OnLearned);
}
void GUI_TacticsCategoryPopup::ShowAll() {
    const CommanderTechs techs(m_param.slot);
    const std::int64_t level = techs.LevelOf(m_param.kind).value_or(0), highest = techs.HighestOf(m_param.kind);
    const bool isHighest = level >= highest;
    _Label_Title->text = techs.LookOf(m_param.kind).name;
    card.Show(techs, m_param.kind);
    _Label_TechBeforeValue->text = TechEffect(techs, m_param.kind, level);
    // The cap keeps the next level within the table: at level 4 of 5 both labels show the effect
    // of 5, and at 5 of 5 it is still that of 5.
    _Label_TechAfterValue->text = _Label_TechMaxValue->text =
        TechEffect(techs, m_param.kind, std::min(level + 1, highest));
    Show(_go_result, !isHighest);
    Show(_go_result_Max, isHighest);
    Show(_Button_Get, !isHighest);
    Show(_Button_AllGet, !isHighest);
    Show(_goMaxStateNotice, isHighest);
}

// The level that the player's points pay for, at most `levels` above the current one.
static std::int64_t Affordable(const CommanderTechs& techs, const GUI_TacticsCategoryPopup::PARAM& tactic, int levels) {
    std::int64_t level = techs.LevelOf(tactic.kind).value_or(0);
    // Adds up over all the levels tried, separately for each kind of point, since the remaining
    // amounts don't shrink while the loop runs.
    std::map<EnumResourcePoint, std::int64_t> spent;
    // A level counts only once all its point costs fit. With 5 points left and costs of 2, 2 and
    // 3, the sum runs 2, 4, 7; the third level is too dear, so the result is two above the current
    // one.
    for (; levels > 0; --levels, ++level) {
        const auto* const row = COMMON_LAB_INFO::Instance().GetTABLE(tactic.kind, level + 1);
        if (!row) break;
        for (const ObjID& cost : row->Consumptions) {
            const auto kind = static_cast<EnumResourcePoint>(cost.KIND());
            // Other costs are passed over and don't limit the result.
            if (cost.Category() != EnumCategory::Resource || !IsCommanderSpecialPointType(kind)) continue;
            spent[kind] += cost.Value1();
            if (spent[kind] > GetCommanderSpecialPointRemainAmount(kind, tactic.slot)) return level;
        }
    }
    return level;
}
void GUI_TacticsCategoryPopup::OnClickLearn(int levels) {
    const CommanderTechs techs(m_param.slot);
    const std::int64_t wanted = Affordable(techs, m_param, levels);
    // No gain means that the points don't reach the next level or that there is none, so there is
    // nothing to ask for.
    if (wanted <= techs.LevelOf(m_param.kind).value_or(0)) {
        ToastMessage::Show(Util::Text("COMMANDER_POPSTRING_08"));
    } else {
        // The request names the level to reach, not the number of levels to add: from 2, with two
        // affordable, it sends 4.
        AskOnce<proto::GS_COMMANDER_PRESET_LEARN_ACK>(SendHandle::SendGS_COMMANDER_PRESET_LEARN_REQ, m_param.slot,
                                                      m_param.kind, static_cast<std::int32_t>(wanted));
    }
}

void GUI_TacticsCategoryPopup::OnLearned(const DATA_BASE_INFO_COMMANDER_PRESET& learned) {
    // The event may tell of another tactic than the one shown here.
    if (learned.Kind != m_param.kind) return;
    // A completed tactic closes the popup at once, so the effect plays only while there is more to
    // learn.
    if (User::CommanderPresetContainer().IsCompleted(m_param.slot, m_param.kind)) return Close();
    // If two levels come in quick succession, the first routine would otherwise reach its end and
    // hide the effect of the second.
    m_effect.stop();
    m_effect = run(PlayLearned());
}
Routine GUI_TacticsCategoryPopup::PlayLearned() {
    // The effect is made on first use and stays under its root for the next times.
    if (_go_EffectRoot->children().empty()) Util::UIEffectTo("FX_UI_COMMNADER_TECH", _go_EffectRoot);
    Show(_go_EffectRoot, true);
    const auto animators = _go_EffectRoot->getAll<Animator>(true);
    if (!animators.empty()) co_await Play(animators[0], "fx_ui_commandertactics_learn");
    Show(_go_EffectRoot, false);
}

// A tactic with the requirements that it lacks

void GUI_TacticsCategoryInfoPopup::OnBuilt() {
    using Me = GUI_TacticsCategoryInfoPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_COMMANDER_ABILITY});
    BindSheetEvent(_Sheet_Condition, eSheetEvent::ItemClicked, &Me::OnClickNeed);
    BindSheetEvent(_Sheet_Condition, eSheetEvent::ItemNotify, &Me::OnClickNeed);
}
void GUI_TacticsCategoryInfoPopup::ShowAll() {
    const CommanderTechs techs(m_param.slot);
    const std::int64_t level = techs.LevelOf(m_param.kind).value_or(0);
    const std::string name = techs.LookOf(m_param.kind).name;
    _Label_Title->text = name;
    _lbl_Condition->text = Util::TextFormat("COMMANDER_BUFF_CONDITION", name);
    card.Show(techs, m_param.kind);
    _Label_TechBeforeValue->text = TechEffect(techs, m_param.kind, level);
    _Label_TechAfterValue->text = TechEffect(techs, m_param.kind, level + 1);
    std::vector<Need> needs = NeedsOf(techs, m_param.kind);
    // Costs are dropped, so the sheet holds only the other requirements.
    std::erase_if(needs, [](const Need& need) { return need.isCost; });
    _Sheet_Condition->SetItems<NeedBlock>(std::move(needs));
    _Sheet_Condition->SetViewPositionToItemAt(0);
}
void GUI_TacticsCategoryInfoPopup::OnClickNeed(Need& need) {
    // Read before Close, so that nothing depends on the row once the popup goes.
    const std::uint64_t kind = need.id.KIND();
    auto* const window = GuiScene()->GetDisplay<GUI_CommanderTacticsWindow>();
    // Without a tree to move, or for a requirement outside it, the click does nothing and the
    // popup stays.
    if (need.id.Category() != EnumCategory::Lab || !window || !window->IsOpened()) return;
    Close();
    window->tree.MoveTo(kind, true, EnumScrollMode::Animated);
}

// The slots

void GUI_TacticsPresetPopup::OnBuilt() {
    using Me = GUI_TacticsPresetPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    for (int slot = 1; slot <= kSlots; ++slot) {
        // Slots count from 1 and the list from 0: slot 5 is button 4.
        BindControlEvent(arrayPresetBtns[static_cast<std::size_t>(slot - 1)], &Me::OnClickSlot, slot);
    }
    BindControlEvent(btnOK, &Me::OnClickOK);
}
void GUI_TacticsPresetPopup::ShowAll() {
    for (int slot = 1; slot <= kSlots; ++slot) {
        const auto i = static_cast<std::size_t>(slot - 1);
        arrayPresetBtns[i]->SetTitleText(Util::TextFormat("COMMANDER_POPSTRING_06", slot));
        Show(marks[i], slot == m_param.slot);
    }
}
void GUI_TacticsPresetPopup::OnClickSlot(int slot) {
    m_param.slot = slot;
    ShowAll();
}
void GUI_TacticsPresetPopup::OnClickOK() {
    // Copied first, so that the callback can run after Close without relying on m_param, which
    // would change if the callback opened this popup again.
    const PARAM chosen = m_param;
    Close();
    if (chosen.onChosen) chosen.onChosen(chosen.slot);
}

static const Named<GUI_TacticsCategoryPopup> s_named;
static const Named<GUI_TacticsCategoryInfoPopup> s_info;
static const Named<GUI_TacticsPresetPopup> s_slots;

}  // namespace game
