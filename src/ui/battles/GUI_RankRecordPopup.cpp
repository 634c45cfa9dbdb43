/*
 * Fills a popup about one kind of monster: its name and level, three lines on what it loses, and a
 * sheet of rewards. ShowAll writes the texts from the monster's row and from constants.
 * PlayDebuffs starts on opening and only handles the timing of the three lines, whose texts it
 * doesn't touch.
 */
#include "ui/battles/GUI_RankRecordPopup.h"

#include "core/Enums.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Named.h"
#include "ui/controls/UIEffect.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_RankRecordPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_RankRecordPopup::ShowAll);
}
void GUI_RankRecordPopup::OnOpened(const Param&) {
    run(PlayDebuffs());
}

void GUI_RankRecordPopup::ShowAll() {
    const bool isMonster = m_param.monster.Category() == EnumCategory::Monster;
    const auto* const row =
        isMonster ? COMMON_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(m_param.monster.KIND()))
                  : nullptr;
    // Anything but a known monster of type Normal leaves here, before a text or reward is set.
    if (!row || static_cast<EnumMonsterType>(row->Type) != EnumMonsterType::Normal) return;
    const std::string name = Util::Text(row->Name);
    lbl_EnemyName->text = name;
    // The level appears twice, at the root of the popup and in its debuff part, and both get the
    // same red plate.
    for (const auto* const shown : {&level, &debuffLevel}) {
        Util::SetLevelUI((*shown)->lbl_EnemyLevel, (*shown)->spr_EnemyLevel, row->Level, Util::LevelPlate::Red);
    }
    Util::TextFormatTo(lbl_DebuffTitle, "COMMON_POPUP_RATING_DEBUFF_TITLE", name);
    // The constants say how much is left in ten-thousandths: 9'000 left gives (10'000 - 9'000) *
    // 0.01 = 10 percent lost.
    const auto lost = [](std::int32_t left) { return static_cast<float>(10'000 - left) * 0.01f; };  // in percent
    using Const = COMMON_CONST_INFO;
    Util::TextFormatTo(lbl_Debuff[0], "COMMON_POPUP_RATING_DEBUFF_01", lost(Const::PERFECT_WIN_DEBUFF_MAXLIFE));
    Util::TextFormatTo(lbl_Debuff[1], "COMMON_POPUP_RATING_DEBUFF_02", lost(Const::PERFECT_WIN_DEBUFF_ATTACK));
    Util::TextFormatTo(lbl_Debuff[2], "COMMON_POPUP_RATING_DEBUFF_03", lost(Const::PERFECT_WIN_DEBUFF_DEFENSE));
    sheet_RankReward->SetItems<RewardBlock>(m_param.rewards);
    sheet_RankReward->SetViewPositionToItemAt(0);
}
void GUI_RankRecordPopup::RewardBlock::OnUpdatedBlock(const ObjID& reward) {
    slot_Item->Show(reward);
    (*slot_Item)->BindButtonEvent({*slot_Item->wrapper, [this, reward] {
                                       // Closes the tooltip of a slot tapped earlier before this
                                       // one opens.
                                       Util::CloseToolTip();
                                       Util::OpenToolTip(reward, object(), {.positionOffset = {0, 40}});
                                   }});
    (*slot_Item)->SetDragScrollView(true);
}

// Shows one line after the other.
Routine GUI_RankRecordPopup::PlayDebuffs() {
    constexpr double kBetween = 0.2;
    // All lines are halted first, so that none runs ahead of its turn. Then the first starts at
    // once, the second after 0.2 seconds and the third after 0.4.
    for (const auto& line : anims_Debuff) line->speed = 0;
    for (std::size_t i = 0; i < kDebuffs; ++i) {
        anims_Debuff[i]->speed = 1;
        Util::UIEffectTo("FX_UI_BATTLERESULT_DEBUFF", anims_DebuffFxNodes[i]);
        co_await seconds(kBetween);
    }
}

static const Named<GUI_RankRecordPopup> s_named;

}  // namespace game
