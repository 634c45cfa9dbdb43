/*
 * Keeps only the id of the shown piece and looks the piece up again whenever it is needed, so each
 * redraw sees the current inventory. Clicks send a request, open a further popup or close this
 * one, and server events redraw it or end it. The reason for the end waits in m_end until OnClosed
 * hands it to the opener's onEnd together with the id. A new piece also gets an animation, and
 * EndPresenting resets all that belongs to it: the two effects, the skip flag and the lock against
 * closing.
 */
#include "ui/items/GUI_EquipmentProductionInfo.h"

#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/ResourcesEx.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_EQUIP_AWAKEN_INFO.h"
#include "data/tables/COMMON_ITEM_EQUIP_INFO.h"
#include "engine/Named.h"
#include "events/PlayEvents.h"
#include "model/User.h"
#include "model/base/ChronicleHelper.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"
#include "ui/items/EquipmentLevels.h"
#include "ui/items/GUI_EquipmentAwakenPopup.h"
#include "ui/items/ItemUses.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"

namespace game {

void GUI_EquipmentProductionInfo::OnBuilt() {
    using Me = GUI_EquipmentProductionInfo;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_EQUIPITEM, ID::UPDATE_COMMANDER_EQUIPLOCK});
    m_closeButtons = {btnCancel};
    BindControlEvent(btnWear, &Me::OnClickWear);
    BindControlEvent(btnSell, &Me::OnClickSell);
    BindControlEvent(btnExchange, &Me::EndWith, End::Exchange);
    BindControlEvent(btnUpgrade, &Me::EndWith, End::Upgrade);
    BindControlEvent(btnAwaken, &Me::OnClickAwaken);
    BindControlEvent(m_btnLock, &Me::OnClickLock);
    // A click on these buttons tells why they are disabled.
    btnSell->allowOnClickEventWhenDisabled = true;
    btnAwaken->allowOnClickEventWhenDisabled = true;
    ReceiveGameEvent(&Me::OnLocked);
    ReceiveGameEvent(&Me::OnItems);
    ReceiveGameEvent(&Me::OnSlots);
}
void GUI_EquipmentProductionInfo::OnOpened(const Param&) {
    // A close that doesn't go through EndWith, for example by btnCancel, reports this value.
    // Without the reset, an end from an earlier opening could be reported again.
    m_end = End::Left;
}
void GUI_EquipmentProductionInfo::OnRefreshed(const Param& param, bool) {
    // A refresh without a parameter leaves a running presentation alone instead of restarting it.
    if (!param) return;
    // Has to come before Present, which overwrites the references to the old effects.
    EndPresenting();
    if (m_param.isNew) Present();
}
void GUI_EquipmentProductionInfo::OnClosed(bool) {
    EndPresenting();
    // Empties m_param before the callback runs. If the opener shows another piece from within
    // onEnd, its new parameter isn't wiped afterwards.
    const PARAM shown = std::exchange(m_param, {});
    shown.onEnd(shown.piece, m_end);
}
void GUI_EquipmentProductionInfo::EndWith(End end) {
    // Set before Close, because OnClosed reads it.
    m_end = end;
    Close();
}

// What the player can do with the piece

static bool CanAwaken(const EquipmentItemObj& piece) {
    const auto* const row = COMMON_ITEM_EQUIP_INFO::Instance().GetTABLE(piece.Kind(), piece.Level);
    const auto& awakenings = COMMON_ITEM_EQUIP_AWAKEN_INFO::Instance();
    // Needs a kind that can awaken, a level below the maximum and a table row for the next level.
    // A piece at AwakenLv 1, for example, needs the row for 2. ShowAll and OnClickAwaken both ask
    // here, so the button and its click follow the same rule.
    return row && row->AwakenKind != 0 && piece.AwakenLv < COMMON_ITEM_EQUIP_AWAKEN_INFO::MAX_AWAKEN_LEVEL &&
           awakenings.GetTABLE(piece.Kind(), piece.AwakenLv + 1);
}
Ptr<const EquipmentItemObj> GUI_EquipmentProductionInfo::Piece() const {
    return User::EquipInventoryContainer().GetData(m_param.piece);
}
void GUI_EquipmentProductionInfo::ShowAll() {
    const auto piece = Piece();
    // Closes when the piece has left the inventory or the card can't show it. The lines below rely
    // on a piece being there.
    if (!piece || !card->Show(*piece, Util::AwakenText::Gain)) return Close();
    const bool isWorn = User::EquipmentSlotContainer().Contains(m_param.piece);
    btnWear->SetTitleText(Util::Text(isWorn ? "COMMON_UI_BUTTON_EQUIP_REMOVE" : "COMMON_UI_BUTTON_EQUIP"));
    // A worn piece offers the exchange where others offer the sale. A new piece that isn't worn
    // offers neither, and no upgrade.
    Show(btnSell, !isWorn && !m_param.isNew);
    Show(btnExchange, isWorn);
    Show(btnUpgrade, !m_param.isNew);
    Show(card->m_lblTierCurr, !m_param.isNew);  // a new piece has no experience yet
    Show(card->m_lblTierNext, !m_param.isNew);
    Show(card->m_barExp, !m_param.isNew);
    for (const auto& mark : card->m_arrTierSelected) {
        if (m_param.isNew) mark->setActive(false);  // for a new piece, an effect shows the level
    }
    SetUsable(btnSell, !piece->Locked);
    SetUsable(btnUpgrade, !COMMON_ITEM_EQUIP_INFO::Instance().IsMaxLevel(piece->Kind(), piece->Level));
    SetUsable(btnAwaken, CanAwaken(*piece));
    Util::SpriteTo(m_sprLockButton, piece->Locked ? "SPR_MAIL_LOCK_ICON" : "SPR_MAIL_UNLOCK_ICON");
}

void GUI_EquipmentProductionInfo::OnClickWear() {
    const auto piece = Piece();
    const auto [isOpen, why] = ChronicleHelper::VerifyRequirement(EnumChronicleCategory::Equipment, piece->Tier);
    const bool isWorn = User::EquipmentSlotContainer().Contains(m_param.piece);
    // The requirement for the piece's tier only stops putting it on. A worn piece can be taken off
    // without it.
    if (!isWorn && !isOpen) return void(ToastMessage::Show(why));
    WearEquipment(m_param.piece);
}
void GUI_EquipmentProductionInfo::OnClickSell() {
    // The button still delivers clicks while it is disabled, so the lock has to be checked here
    // too.
    if (Piece()->Locked) return void(ToastMessage::Show(Util::Text("E_EQUIP_CMD_CONSUME_IMPOSSIBLE")));
    MessageBox::ShowEquipmentSell(m_param.piece);
}
void GUI_EquipmentProductionInfo::OnClickAwaken() {
    if (!CanAwaken(*Piece())) return void(ToastMessage::Show(Util::Text("E_EQUIP_CMD_AWAKEN_IMPOSSIBLE")));
    Open<GUI_EquipmentAwakenPopup>({.ItemID = m_param.piece});
}
void GUI_EquipmentProductionInfo::OnClickLock() {
    // The icon isn't changed here. ShowAll sets it from the piece once UPDATE_COMMANDER_EQUIPLOCK
    // arrives.
    AskOnce<proto::GS_COMMANDER_EQUIP_LOCK_ACK>(SendHandle::SendGS_COMMANDER_EQUIP_LOCK_REQ, m_param.piece);
}
void GUI_EquipmentProductionInfo::OnLocked(const UPDATE_COMMANDER_EQUIPLOCK& changed) {
    // Reads the lock from the inventory, which must hold the new state by then. Unlocking shows no
    // message.
    if (changed.id == m_param.piece && Piece()->Locked) ToastMessage::Show(Util::Text("COMMON_EQUIP_CMD_LOCK"));
}
void GUI_EquipmentProductionInfo::OnItems(const DATA_BASE_INFO_EQUIPITEM& changed) {
    const auto own = changed.updatedItemDic.find(m_param.piece);
    // Being listed isn't enough: only a true value for the shown piece counts as its sale.
    if (own != changed.updatedItemDic.end() && own->second) EndWith(End::Sold);
}
// With state NONE, a worn piece has only changed, for example gained experience.
void GUI_EquipmentProductionInfo::OnSlots(const DATA_BASE_INFO_EQUIPMENT_SLOT& changed) {
    if (changed.eStateEquip != DATA_BASE_INFO_EQUIPMENT_SLOT::State::NONE) EndWith(End::Worn);
}

// Presenting a new piece

static constexpr const char *kPlay = "gui_equipmentproductioninfo_start", *kPlayLevel = "fx_ui_itemslot_tiertext_start";
static Animator* AnimatorOf(const SceneObject* effect) {
    // Gives null both for a missing effect and for one without an Animator, so that callers need a
    // single check.
    return effect ? GetComponentRecursive<Animator>(*effect) : nullptr;
}
void GUI_EquipmentProductionInfo::Present() {
    const auto piece = Piece();
    const EquipmentLevels levels(piece->Kind());
    m_background = levels.MakeBackground(piece->Level, m_ItemSlotFXNode);
    m_levelEffect = levels.MakeEffect(piece->Level, m_arrTierBarFXNode);
    m_aniEffectMain->play(kPlay);
    if (Animator* const level = AnimatorOf(m_levelEffect)) level->play(kPlayLevel);
    m_canShorten = true;
}
void GUI_EquipmentProductionInfo::EndPresenting() {
    ResourcesEx::Destroy(m_background);
    ResourcesEx::Destroy(m_levelEffect);
    m_canShorten = false;
    m_staying.stop();
    // Stopping StayOpen halfway skips its last line, so the lock it has set is lifted here.
    // Otherwise neither a touch nor ESC could close the popup afterwards.
    LetTouchesClose(true);
}
// The first touch skips to the end of the presentation. The popup then stays open for a moment, so that the second
// touch of a double tap doesn't close it.
bool GUI_EquipmentProductionInfo::OnTouched(SceneObject* target, bool pressed) {
    constexpr float kEnd = 0.75f, kEndOfLevel = 0.8f;
    // The order matters: a release is sorted out first and doesn't use up the one skip. A press at
    // 0.3 jumps to 0.75, while a press at 0.8 goes straight to the base class.
    if (!pressed || !std::exchange(m_canShorten, false) || m_aniEffectMain->state().normalizedTime >= kEnd)
        return PopupDisplay::OnTouched(target, pressed);
    m_aniEffectMain->play(kPlay, 0, kEnd);
    Animator* const level = AnimatorOf(m_levelEffect);
    // Only ever jumps forward. A level effect already at 0.9 plays on instead of being thrown back
    // to 0.8.
    if (level && level->state().normalizedTime < kEndOfLevel) level->play(kPlayLevel, 0, kEndOfLevel);
    m_staying = run(StayOpen());
    return true;
}
Routine GUI_EquipmentProductionInfo::StayOpen() {
    LetTouchesClose(false);
    co_await seconds(0.5f);
    LetTouchesClose(true);
}
void GUI_EquipmentProductionInfo::LetTouchesClose(bool let) {
    m_enableCloseToTouchSpace = m_enableCloseToPressESC = let;
}

static const Named<GUI_EquipmentProductionInfo> s_named;

}  // namespace game
