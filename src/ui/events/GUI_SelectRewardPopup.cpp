/*
 * Looks up the rewards to choose from, lists them, and sends the chosen one's number to the
 * server. The popup can end by a choice, by the gem button or by plain closing, and EventCB must
 * hear of it at most once. Each path therefore empties the callback before it closes, and OnClosed
 * reports false only if it is still there.
 */
#include "ui/events/GUI_SelectRewardPopup.h"

#include <algorithm>
#include <utility>

#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ATTENDANCE_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SELECTREWARD_INFO.h"
#include "engine/Named.h"
#include "requests/Guild.h"
#include "requests/Heroes.h"
#include "ui/controls/Controls.h"
#include "ui/items/ListedContent.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum GUI_SelectRewardPopup::RewardType;

void GUI_SelectRewardPopup::OnBuilt() {
    using Me = GUI_SelectRewardPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    m_RewardList->m_itemAccumDirection = eDirection::LeftToRight;
    BindSheetEvent(m_RewardList, eSheetEvent::ItemNotify, &Me::OnSelect);
    BindControlEvent(m_btnGem, &Me::OnClickGem);
}
void GUI_SelectRewardPopup::OnClosed(bool) {
    if (const auto closed = std::exchange(m_param.EventCB, {})) closed(false);
}

static ObjID FirstReward(const auto* row) {
    return row && !row->Rewards.empty() ? row->Rewards[0] : ObjID();
}
// The first reward of the day or rank acts as a key: its KIND finds the rows in the selection
// table. If no row there is usable, the reward itself becomes the single offer.
std::vector<GUI_SelectRewardPopup::Offer> GUI_SelectRewardPopup::Offers() const {
    const ObjID reward =
        m_param._AttendanceType == GUILDFESTIVAL
            ? FirstReward(COMMON_GUILD_FESTIVAL_INFO::Instance().GetRANK(m_param.CurrentKind))
        : m_param._AttendanceType == ATTENDANCE
            ? FirstReward(COMMON_ATTENDANCE_INFO::Instance().GetATTENDANCE(m_param.CurrentKind, m_param.CurrentStep))
            : ObjID();
    std::vector<Offer> offers;
    for (const auto& row : COMMON_SELECTREWARD_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()))) {
        // The table's own index is kept, not the position in the list. If row 2 of three has no
        // properties, the offers carry 1 and 3, and the server still gets the right number.
        if (!row.Properties.empty()) offers.push_back({static_cast<std::int32_t>(row.Index), row.Properties[0]});
    }
    if (offers.empty() && !reward.IsEmpty()) offers.push_back({1, reward});  // there is nothing to choose
    return offers;
}
void GUI_SelectRewardPopup::ShowAll() {
    static constexpr std::string_view kOpen[] = {"fx_ui_selectrewardpopup_1", "fx_ui_selectrewardpopup_2",
                                                 "fx_ui_selectrewardpopup_3"};
    std::vector<Offer> offers = Offers();
    // The clip depends on the number of offers, up to three: two play the second clip, five the
    // third. This has to come before the list is moved into the sheet.
    if (!offers.empty())
        AnimatorExtension::Play(m_AnimationOpen, kOpen[std::min(offers.size(), std::size(kOpen)) - 1], true);
    m_RewardList->SetItems<RewardItem>(std::move(offers));
    Util::TextTo(m_lbl_Title, m_param._AttendanceType == GUILDFESTIVAL ? "COMMON_UI_FESTIVAL_TITLE"
                                                                       : "COMMON_UI_ATTENDANCE_TITLE_GROUP_002");
    Show(m_goGem, m_param.GemButtonCB != nullptr);
    m_lblGem->text = std::to_string(m_param.nGemPrice);
}

static ObjID UnitOf(const ObjID& reward) {  // the unit that an item brings; empty for other rewards
    const auto* const item = reward.Category() == EnumCategory::Item
                                 ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()))
                                 : nullptr;
    return item && item->Type == EnumItemType::UNIT && !item->Properties.empty()
               ? ObjID(item->Properties[0].ContentID())
               : ObjID();
}
void GUI_SelectRewardPopup::RewardItem::OnUpdatedBlock(const Offer& offer) {
    const ObjID unit = UnitOf(offer.reward);
    // The name comes from the reward itself, even where the picture shows the unit it brings.
    m_lbl_Dec->text = NameOfContent(offer.reward);
    // One of the two slots is filled: a reward that brings a unit leaves this one empty and goes
    // to the unit slot.
    m_ItemSlot->Show(unit.IsEmpty() ? offer.reward : ObjID());
    // Hidden first, so that a unit from an earlier offer doesn't stay visible.
    m_UitSlot->Hide();
    if (!unit.IsEmpty()) m_UitSlot->Show(unit, {.count = offer.reward.Value1()});
}

void GUI_SelectRewardPopup::OnSelect(Offer& offer) {
    SoundManager::Play_SFX(kClickSound);
    const auto kind = static_cast<std::int32_t>(m_param.CurrentKind);
    if (m_param._AttendanceType == ATTENDANCE) {
        // The attendance request needs the run, type and day besides the index; the festival
        // request needs only the rank.
        SendHandle::SendGS_COMMANDER_ATTENDANCE_REWARD_REQ(static_cast<std::int32_t>(m_param.Type), kind,
                                                           static_cast<std::int32_t>(m_param.CurrentStep), offer.index);
    } else if (m_param._AttendanceType == GUILDFESTIVAL) {
        SendHandle::SendGS_GUILD_FESTIVAL_RANK_REWARD_REQ(kind, offer.index);
    }
    // Comes before Close, as OnClosed would otherwise report false for a choice that was made. It
    // doesn't wait for the server's answer.
    if (const auto chosen = std::exchange(m_param.EventCB, {})) chosen(true);
    Close();
}
void GUI_SelectRewardPopup::OnClickGem() {
    // Dropped without a call, so OnClosed stays silent too.
    m_param.EventCB = {};
    if (const auto pay = m_param.GemButtonCB) pay();
    Close();
}

static const Named<GUI_SelectRewardPopup> s_named;

}  // namespace game
