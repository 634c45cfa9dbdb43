/*
 * Lists the chapter choices, shows details of the selected one and asks the server to make it the
 * reward. ShowAll builds the rows and selects one; OnSelected stores it in m_selected and decides
 * which buttons are visible; OnClickSelect sends it. Nothing is marked as chosen here, since the
 * popup only waits for the acknowledgement and then closes.
 */
#include "ui/missions/GUI_ChapterMissionRewardPopup.h"

#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "net/proto/GS_MISSION.h"
#include "requests/Missions.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

void GUI_ChapterMissionRewardPopup::OnBuilt() {
    using Me = GUI_ChapterMissionRewardPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    m_closeButtons = {m_btn_Close};
    m_Sheet_Rewards->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindSheetEvent(m_Sheet_Rewards, eSheetEvent::ItemSelected, &Me::OnSelected);
    BindControlEvent(m_btn_Select, &Me::OnClickSelect);
    ReceivePacket(&Me::OnChosen);
}
void GUI_ChapterMissionRewardPopup::OnOpened(const Param&) {
    // An empty selection makes ShowAll start from the choice already made, not from a row viewed
    // at an earlier opening.
    m_selected = {};
    if (m_param.mission == 0) Close();
}

void GUI_ChapterMissionRewardPopup::ShowAll() {
    std::vector<ItemData> rows;
    int chosen = 0;
    for (const ChapterChoice& choice : ChapterChoices()) {
        const int row = static_cast<int>(rows.size());
        const bool isSelected = choice.mission == m_selected.mission && choice.reward == m_selected.reward;
        // Before any selection the chosen reward's row wins, or row 0 if there is none. Later the
        // player's own row wins: if B of A, B, C is chosen, row 1 is selected first, but after he
        // picks C a redraw selects row 2.
        if (isSelected || (choice.isChosen && m_selected.mission == 0)) chosen = row;
        rows.push_back({{ObjID(EnumCategory::Tutorial, row)}, choice});
    }
    // Stays hidden until OnSelected finds a choice that is open and not yet chosen.
    Show(m_btn_Select, false);
    m_Sheet_Rewards->SetItems<RewardBlock>(std::move(rows));
    m_Sheet_Rewards->SelectItemAt(chosen);
    m_Sheet_Rewards->SetViewPositionToItemAt(0);
}
void GUI_ChapterMissionRewardPopup::OnSelected(ItemData& item) {
    m_selected = item.choice;
    m_Slot_SelectItem->Show(m_selected.reward);
    m_lbl_ItemName->text = GUI_Utility::GetItemName(m_selected.reward.ContentID());
    m_lbl_Dec->text = GUI_Utility::GetItemNameDesc(m_selected.reward.ContentID());
    m_scroll_Dec->resetPosition();
    m_lbl_Info->text = m_selected.isChosen
                           ? Util::Text("MISSION_CAPTER_REWARD_SELECT_SELECTED_NOTICE_1")
                           : Util::TextFormat("MISSION_CAPTER_REWARD_SELECT_OPEN_CONDITION", m_selected.chapter);
    Util::LabelColorTo(m_lbl_Info, m_selected.isChosen ? FONT_COLOR::ORANGE_1 : FONT_COLOR::RED_1);
    Show(m_lbl_Info, !m_selected.isOpen);
    Show(m_btn_Selected, m_selected.isChosen);
    Show(m_btn_Lock, !m_selected.isOpen);
    Show(m_btn_Select, m_selected.isOpen && !m_selected.isChosen);
}
void GUI_ChapterMissionRewardPopup::OnClickSelect() {
    // Two missions are sent: the one whose reward is being chosen, and the one that the selected
    // choice belongs to.
    AskOnce<proto::GS_MISSION_CHAPTER_REWARD_SELECT_ACK>(
        SendHandle::SendGS_MISSION_CHAPTER_REWARD_SELECT_REQ, ObjID(EnumCategory::Mission, m_param.mission),
        m_selected.reward, static_cast<std::int32_t>(m_selected.mission));
}

void GUI_ChapterMissionRewardPopup::RewardBlock::OnUpdatedBlock(const ItemData& item) {
    const ChapterChoice& choice = item.choice;
    Show(&m_goNormal.object(), choice.isOpen);
    Show(&m_goLock.object(), !choice.isOpen);
    Show(m_lbl_Select, choice.isOpen && choice.isChosen);
    // Both looks have the same parts, so one piece of code fills whichever is visible. The hidden
    // one is left as it was.
    const Look& look = choice.isOpen ? *m_goNormal : *m_goLock;
    look.m_Slot_Item->Show(choice.reward);
    (*look.m_Slot_Item)->SetLockCondition(!choice.isOpen);
    look.m_lbl_Name->text = GUI_Utility::GetItemName(choice.reward.ContentID());
    look.m_lbl_Chapter->text = Util::TextFormat("MISSION_CAPTER_REWARD_SELECT_CAPTER_NO", choice.chapter);
    Util::LabelColorTo(look.m_lbl_Chapter, FONT_COLOR::RED_1);
    Show(look.m_lbl_Chapter, !choice.isOpen);
}

static const Named<GUI_ChapterMissionRewardPopup> s_named;

}  // namespace game
