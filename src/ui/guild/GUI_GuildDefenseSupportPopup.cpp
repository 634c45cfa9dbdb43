/*
 * Shows who supports the defence of one place on the field, and sends squads there or home.
 * OpenDefenseSupport fetches the place's details and opens the popup; AskForMembers then requests
 * the supporters, and OnMembers stores the answer in m_members and m_capacity and redraws. ShowAll
 * derives the rows, the totals and the visible buttons from these two fields and from IsOwner.
 * Taps on a row or on the return button end in SendBack, whose answers close the popup.
 */
#include "ui/guild/GUI_GuildDefenseSupportPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/guild/GuildRelations.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_SQUAD.h"
#include "requests/Field.h"
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/troops/OpenDeparture.h"

namespace game {
void OpenDefenseSupport(const ObjID& fieldObjectID) {
    // The ID is captured by value because the callback may run after this function has returned.
    // If the details can't be had, the object tests as false and nothing opens.
    const auto open = [fieldObjectID](const FieldObjectContainer::Object& object) {
        if (object) Open<GUI_GuildDefenseSupportPopup>({fieldObjectID});
    };
    Field::FieldObjectContainer().CallFieldObjectDetail(fieldObjectID, open);
}

void GUI_GuildDefenseSupportPopup::OnBuilt() {
    using Me = GUI_GuildDefenseSupportPopup;
    TakeParam(m_param, &Me::Begin);
    Asks(&Me::AskForMembers);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_FIELD_OBJECT_FIRST});
    BindControlEvent(btn_Support, &Me::OnClickSupport);
    BindControlEvent(btn_SupportReturn, &Me::OnClickReturn);
    BindSheetEvent(sheetSquad, eSheetEvent::ItemNotify, &Me::OnClickRow);
    ReceivePacket(&Me::OnMembers);
    ReceiveAnswer(&Me::OnReturning);
    ReceiveAnswer(&Me::OnSentHome);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildDefenseSupportPopup::Begin() {
    // Drops what belonged to the previous place, so that its supporters and capacity aren't shown
    // for the new one before the answer arrives.
    m_members.clear();
    m_capacity = 0;
}
void GUI_GuildDefenseSupportPopup::AskForMembers() {
    // A place that is no longer in the container isn't asked about; ShowAll closes the popup in
    // that case.
    if (Field::FieldObjectContainer().GetData(m_param.fieldObjectID)) {
        SendHandle::SendGS_FIELD_TASK_DEFENSE_SUPPORT_INFO_REQ(m_param.fieldObjectID);
    }
}
void GUI_GuildDefenseSupportPopup::OnClosed(bool) {
    HistoryManager::Instance().ClearUIStack();
}

bool GUI_GuildDefenseSupportPopup::IsOwner() const {
    const auto object = Field::FieldObjectContainer().GetData(m_param.fieldObjectID);
    // Also false when the place has gone from the container, so callers needn't check for that
    // first.
    return object && object->OwnerID == User::ObjID();
}
void GUI_GuildDefenseSupportPopup::OnMembers(const proto::GS_FIELD_TASK_DEFENSE_SUPPORT_INFO_ACK& answer) {
    // Each answer replaces the whole list; nothing is merged with the members from an earlier one.
    m_members.clear();
    m_capacity = answer.TargetCapacity();
    for (const auto& record : answer.Members()) {
        m_members.emplace_back(std::make_shared<const SquadOperationData>(record));
    }
    ShowAll();
}

static bool IsMine(const Ptr<const SquadOperationData>& member) {
    return member->UserID == User::UserID();
}
void GUI_GuildDefenseSupportPopup::ShowAll() {
    // The place can vanish from the field while the popup is open, and everything below needs it.
    if (!Field::FieldObjectContainer().GetData(m_param.fieldObjectID)) return Close();
    const SquadDatas squads = SquadsOf(m_members);
    counts.Show(squads);
    // Compares the number of heroes in all supporting squads with the capacity: 3 heroes in a
    // place for 5 give "3/5".
    lbl_Capacity->text = *Format("{0}/{1}", squads.HeroCount(), m_capacity);
    Show(lbl_SheetEmpty, m_members.empty());
    lbl_SheetEmpty->text = Util::Text(IsOwner() ? "COMMON_SUPPORT_EMPTY" : "COMMON_UI_POPUP_DESC_USER_SUPPORT");

    std::vector<ItemData> rows;
    for (const auto& member : m_members) {
        // A begin or end time above 0 means that the squads are still marching. Such a row gets no
        // return button, not even for the owner. With both times at 0, the owner can return any
        // row and other players only their own.
        const bool isOnTheWay = member->BeginTime > 0 || member->EndTime > 0;
        rows.push_back({member, !isOnTheWay && (IsOwner() || IsMine(member))});
    }
    sheetSquad->SetItems<Block>(std::move(rows));

    const bool helps = std::ranges::any_of(m_members, IsMine);
    // The owner is never offered to support his own place. Another player sees either the support
    // button or the return button, depending on whether he is among the members.
    Show(btn_Support, !IsOwner() && !helps);
    Show(btn_SupportReturn, IsOwner() ? !m_members.empty() : helps);
    lbl_SupportReturn->text = Util::Text(IsOwner() ? "GUILD_UI_SUPPORT_ALL_RETURN" : "GUILD_UI_STRING_08");
}
void GUI_GuildDefenseSupportPopup::Block::OnInitialized() {
    // The number given here comes back as the button argument of OnClickRow.
    NotifyOnClick(btn_SquadInfo, kSquads);
    NotifyOnClick(btn_SquadReturn, kReturn);
}
void GUI_GuildDefenseSupportPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const SquadOperationData& member = *item.member;
    player.Show({.portrait = member.ImageID,
                 .rank = member.Rank,
                 .guildNick = GuildRelations::MyGuildNick(),
                 .name = member.Name});
    counts.Show(member.Squads);
    Show(btn_SquadReturn, item.canReturn);
}

void GUI_GuildDefenseSupportPopup::OnClickSupport() {
    const auto object = Field::FieldObjectContainer().GetData(m_param.fieldObjectID);
    // The place may have gone since the last redraw.
    if (!object) return;
    // The departure gets the same two figures as the capacity label, so 3 used of 5 leaves room
    // for 2 more heroes.
    OpenDepartureAt(object->MyObjID, object->Cell(),
                    FieldDeparture{.targetID = object->MyObjID,
                                   .kind = EnumFieldTaskKind::SquadSupport,
                                   .usedSupport = SquadsOf(m_members).HeroCount(),
                                   .maxSupport = m_capacity});
    Close();
}

void GUI_GuildDefenseSupportPopup::OnClickRow(ItemData& item, int button) {
    if (button == Block::kReturn) return SendBack(*item.member);
    Open<GUI_GuildJointAttackSquadPopup>(GUI_GuildJointAttackSquadPopup::PARAM(*item.member));
}
void GUI_GuildDefenseSupportPopup::OnClickReturn() {
    for (const auto& member : m_members) {
        // For the owner this covers the whole list, for another player just his own entry.
        if (IsOwner() || IsMine(member)) SendBack(*member);
    }
}
// Several members may be sent home one after the other. The popup closes with the first answer.
void GUI_GuildDefenseSupportPopup::SendBack(const SquadOperationData& member) {
    const ObjID& place = m_param.fieldObjectID;
    // The player's own squads go back through an ordinary field task of the kind SquadReturn.
    // Another member's squads need a different request, with its own answer type.
    if (member.UserID == User::UserID()) {
        AskOnce<proto::GS_FIELD_TASK_CREATE_ACK>([&] {
            return SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.startID = member.StartObjID,
                                                             .targetID = place,
                                                             .kind = EnumFieldTaskKind::SquadReturn,
                                                             .squadIDs = member.Squads.GetSquadIDs()});
        });
    } else {
        // The member's user ID is the key here, since the owner's return button can make one such
        // request per member in a single loop.
        AskOnceFor<proto::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK>(
            static_cast<std::uint64_t>(member.UserID), SendHandle::SendGS_FIELD_TASK_MEMBER_SQUAD_RETURN_REQ,
            member.StartObjID, place, 0, member.Squads.GetSquadIDs());
    }
}
void GUI_GuildDefenseSupportPopup::OnReturning(const proto::GS_FIELD_TASK_CREATE_ACK* answer, const IPACKET_ERROR*) {
    // A null answer means that the request failed: there is no toast then, but the popup closes
    // all the same.
    if (answer) ToastMessage::Show(Util::Text("COMMON_MESSAGE_RETURN_TROOP"));
    Close();
}
void GUI_GuildDefenseSupportPopup::OnSentHome(const proto::GS_FIELD_TASK_MEMBER_SQUAD_RETURN_ACK*,
                                              const IPACKET_ERROR*) {
    Close();
}

static const Named<GUI_GuildDefenseSupportPopup> s_named;

}  // namespace game
