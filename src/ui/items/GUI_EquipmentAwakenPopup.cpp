/*
 * Shows what the next awakening of a piece would bring and cost, and asks the server for it. Look
 * gathers the rows of the current and the next grade and whether the player can pay; drawing and
 * clicking both call it anew, so a click is judged by the current data. When the answer arrives,
 * OnAwakened opens the result popup and starts WaitForPlay. While that routine runs, ShowAll draws
 * nothing, so data that is already updated doesn't give away the result.
 */
#include "ui/items/GUI_EquipmentAwakenPopup.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/text/Format.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "engine/Named.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentNames.h"
#include "model/items/EquipmentTexts.h"
#include "model/player/Prices.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "ui/items/GUI_EquipAwakenDirectPopup.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_EquipmentAwakenPopup::OnBuilt() {
    using Me = GUI_EquipmentAwakenPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_EQUIPITEM, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    (*m_ItemSlot)->SetCollider(false);
    // ShowGrades moves this label, so its first position is kept for putting it back.
    m_beforeGrade = lblOptionBeforeGrade->object().localPosition;
    BindControlEvent(btnDoAwaken, &Me::OnClickAwaken);
    btnDoAwaken->allowOnClickEventWhenDisabled = true;  // a click then tells why
    BindHelp(btnAwakenHelp, CLIENT_HELP_POPUP_INFO::KIND_EQUIPMENT_AWAKEN);
    ReceiveGameEvent(&Me::OnAwakened);
}

void GUI_EquipmentAwakenPopup::Begin() {
    // A wait left from an earlier piece would keep ShowAll from drawing the new one.
    m_waiting.stop();
}
void GUI_EquipmentAwakenPopup::OnRefreshed(const Param& param, bool) {
    // Only a new parameter scrolls to the top; a refresh without one leaves the player's place in
    // the list.
    if (param) m_SheetOption->SetViewPositionToItemAt(0);
}

GUI_EquipmentAwakenPopup::Awakening GUI_EquipmentAwakenPopup::Look() const {
    const auto& rows = COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance();
    const auto piece = User::EquipInventoryContainer().GetData(m_param.ItemID);
    // Without the piece both rows stay null. At the highest grade, or when its row is missing,
    // only next is null, which the callers take to mean that no further grade exists.
    if (!piece) return {};
    Awakening awakening{.now = rows.GetTABLE(piece->Kind(), piece->AwakenLv)};
    if (piece->AwakenLv < COMMON_ITEM_EQUIP_AWAKEN_INFO::MAX_AWAKEN_LEVEL)
        awakening.next = rows.GetTABLE(piece->Kind(), piece->AwakenLv + 1);
    awakening.canPay = awakening.now && Util::VerifyConsumptionNew(ContentValue(awakening.now->CanUse()));
    return awakening;
}

static std::vector<Util::BuffLine> TextsOf(const EquipmentAwakenRow& row) {
    // Below level 1 the plain skill texts are used, and from level 1 on the awakening texts.
    return row.AwakenLV < 1 ? Util::GetSkillText(row.Skills)
                            : Util::GetAwakenOptionText(row.Skills, row.Skills, static_cast<std::int32_t>(row.AwakenLV),
                                                        Util::AwakenText::Result);
}
void GUI_EquipmentAwakenPopup::ShowAll() {
    if (m_waiting) return;
    const auto piece = User::EquipInventoryContainer().GetData(m_param.ItemID);
    if (!piece) return Close();
    (*m_ItemSlot)->MakeEquipment(m_param.ItemID);
    lblTitleItemName->text = Util::GetEquipmentName(piece->Kind());
    lblTitleItemTier->text = Util::MakeEquipmentLVText(piece->Level, true);
    const Awakening at = Look();
    // The button is set before the check for a missing row, so it is up to date even when the rest
    // isn't drawn.
    SetUsable(btnDoAwaken, at.CanTry());
    if (!at.now) {
        return QDebug::LogError("Can't find a COMMON_ITEM_EQUIP_AWAKEN_INFO table, KIND: {0}", piece->Kind());
    }
    ShowGrades(piece->AwakenLv, !at.next);
    for (const Ref<Sprite>& icon : m_IconSprite)
        if (!at.now->RefundItem.empty()) Util::SetIcon(icon, at.now->RefundItem.front());
    lblHaveResourceNumber->text = Util::WholeAmount(Util::GetConsumptionState(at.now->CanUse()).Current);
    lblNeedResourceNumber->text = at.next ? Util::WholeAmount(at.now->Consume01Count) : "MAX";
    // The rate is in hundredths of a percent, so 2550 stands for 25.5%. Dividing by 100.0 keeps
    // the fraction.
    const std::string chance = *Format("{0}%", at.now->Rate / 100.0);
    lblUpgradePercent->text = Util::Text("COMMON_EQUIP_CMD_AWAKEN_CHANCE") + " : " +
                              Util::MakeLabelColorBBCodeText(chance, FONT_COLOR::ORANGE_1);
    if (at.next) {
        gauge.Show(piece->AwakenExp, at.now->Consume01EXP);
        // The second bar previews the points after one more failed attempt: with 30 points, a cost
        // of 10 and a goal of 100, it stands for 40 of 100.
        progressAwakenNextTo->value =
            AwakenGauge::PartOf(piece->AwakenExp + std::int64_t{at.now->Consume01Count}, at.now->Consume01EXP);
    } else {
        gauge.ShowMax();
        progressAwakenNextTo->value = 1;
    }
    std::vector<Option> options;
    if (at.next) {
        options = Compare(TextsOf(*at.now), TextsOf(*at.next));
    } else {
        for (const auto& [name, value] : TextsOf(*at.now)) options.push_back({name, value, "", false});
    }
    m_SheetOption->ShowItems<Block>(std::move(options), &Option::name);
}
void GUI_EquipmentAwakenPopup::ShowGrades(std::int32_t grade, bool isLast) {
    // At the last grade "MAX" stands alone, halfway between the two labels. The middle is worked
    // out from the kept position, so repeated draws don't make the label drift.
    const Vec3 middle = (m_beforeGrade + lblOptionAfterGrade->object().localPosition) * 0.5f;
    lblOptionBeforeGrade->object().localPosition = isLast ? middle : m_beforeGrade;
    lblOptionBeforeGrade->text = isLast ? "MAX" : "+" + std::to_string(grade);
    lblOptionAfterGrade->text = isLast ? "" : "+" + std::to_string(grade + 1);
    Show(goPercent, !isLast);
}

// Puts the options side by side, in the order of the longer list.
std::vector<GUI_EquipmentAwakenPopup::Option> GUI_EquipmentAwakenPopup::Compare(std::vector<Util::BuffLine> now,
                                                                                std::vector<Util::BuffLine> next) {
    const std::string none = "+0%";
    // A match is removed from its list once used, so options with equal titles are paired one to
    // one, and what remains has no partner. The value is copied before the erase destroys it.
    const auto take = [&](std::vector<Util::BuffLine>& from, const std::string& title) {
        const auto same = std::ranges::find(from, title, &Util::BuffLine::title);
        if (same == from.end()) return none;
        const std::string value = same->value;
        from.erase(same);
        return value;
    };
    std::vector<Option> options;
    // If A goes from +5% to +8% and B is new with +2%, the longer list is next: A shows +5% and
    // +8%, B shows +0% and +2%. With equal lengths the current list sets the order. The loop walks
    // one list while take erases from the other, so its iterators stay valid.
    if (now.size() < next.size()) {
        for (const auto& [title, value] : next) options.push_back({title, take(now, title), value});
        for (const auto& [title, value] : now) options.push_back({title, value, none});
    } else {
        for (const auto& [title, value] : now) options.push_back({title, value, take(next, title)});
        for (const auto& [title, value] : next) options.push_back({title, none, value});
    }
    return options;
}
void GUI_EquipmentAwakenPopup::Block::OnUpdatedBlock(const Option& option) {
    m_lblOptionDetail->text = option.name;
    m_lblOptionBeforeValue->text = option.before;
    m_lblOptionAfterValue->text = option.after;
    // Arrow and position are set in both cases, so a row that is used again keeps nothing from its
    // last option.
    m_goArrow->setActive(option.hasNext);
    // A value alone stands where the arrow would be.
    m_lblOptionBeforeValue->object().localPosition = option.hasNext ? m_before : m_goArrow->localPosition;
}

void GUI_EquipmentAwakenPopup::OnClickAwaken() {
    const Awakening at = Look();
    if (at.CanTry()) {
        AskOnce<proto::GS_COMMANDER_EQUIP_AWAKEN_ACK>(SendHandle::SendGS_COMMANDER_EQUIP_AWAKEN_REQ, m_param.ItemID);
    } else if (at.now && !at.next) {
        ToastMessage::Show(Util::Text("E_EQUIP_CMD_AWAKEN_IMPOSSIBLE"));
    } else if (at.now && GUI_RewardGetInfoPopup::CanOpen(at.now->CanUse().ContentID())) {
        Open<GUI_RewardGetInfoPopup>(
            {at.now->CanUse().ContentID(),
             {PrefabID(), "GUI_EquipmentProductionInfo", "GUI_CommanderWindow", "GUI_EquipmentLaboratoryWindow"}});
    }
}
void GUI_EquipmentAwakenPopup::OnAwakened(const UI_EQUIPMENT_AWAKENUPGRADE& awakened) {
    // An answer with an empty id is taken to be for the piece shown here.
    const bool isOther = awakened.equipmentObjID != m_param.ItemID && !awakened.equipmentObjID.IsEmpty();
    if (isOther) return;  // a late answer
    Open<GUI_EquipAwakenDirectPopup>({.ItemID = m_param.ItemID, .isAwakenSuccess = awakened.awakenSuccess});
    m_waiting.stop();
    // The result popup has to be opened before this, since WaitForPlay ends at once if it finds
    // none open.
    m_waiting = run(WaitForPlay());
}
Routine GUI_EquipmentAwakenPopup::WaitForPlay() {
    co_await until([] {
        const auto* const play = GUIScene::Instance()->GetDisplay<GUI_EquipAwakenDirectPopup>();
        // The wait ends when the skip button is hidden, not when the whole animation is over, so
        // this popup is redrawn behind the result.
        return !play || !play->IsOpened() || !play->btnSkip->active();
    });
    m_SheetOption->SetViewPositionToItemAt(0);
    // Makes up for the draws that ShowAll refused during the wait.
    DrawSoon();
}

static const Named<GUI_EquipmentAwakenPopup> s_named;

}  // namespace game
