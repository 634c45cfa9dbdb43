// Progress of the player's heroes, and his own as a commander: abilities, equipment, rank and looks.
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/heroes/CommanderPresetContainer.h"
#include "model/heroes/CommanderSkinContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroShow.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/UserBaseData.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/INFO_ATTENDANCE.h"
#include "net/proto/INFO_SQUAD.h"
#include "platform/shop/PaymentManager.h"
#include "requests/FunnelLog.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/ToastMessage.h"
#include "world/sound/SoundManager.h"

namespace game {

// Heroes

static void TellOf(const proto::List<proto::INFO_SQUAD>& squads) {
    // The event holds only the squads' IDs. Listeners have to look up the squads themselves, so
    // callers must store them first, as both do. An empty list still raises the event.
    SQUAD_UPDATE changed;
    for (const auto& squad : squads) changed.squadIDs.emplace_back(squad.GameObjID());
    Raise(changed);
}

void OnRecvHandle::GS_HERO_UPGRADE_ACK(const proto::GS_HERO_UPGRADE_ACK& message) {
    // Comes before the stores, so a listener that runs right away still meets the hero as he was
    // before this reply.
    Raise(GameEvent::ID::HERO_GRADEUP_COMPLETE);
    Store(message.Asset(), message.Item(), message.Hero());
    StoreTasks(message.TimedTask(), message.RightNow());
    Store(message.NewMark());
}
void OnRecvHandle::GS_HERO_GROWUP_ACK(const proto::GS_HERO_GROWUP_ACK* message, const IPACKET_ERROR* error) {
    // The lock is taken off before anything is checked. After the return below it would stay on
    // whenever the server refuses, and the player could not try again.
    User::HeroContainer().HeroLevelUpLockOff();
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    Store(message->Asset(), message->Item(), message->Hero(), message->NewMark(), message->Squads(), message->Units());
    // The coin balance is taken over only if gems were used; otherwise CurCoin is left unread.
    if (message->UseGem()) PaymentManager::UpdateGemCount(message->CurCoin());
    // Must follow the Store above, so that listeners find the squads with their new values.
    TellOf(message->Squads());
}
void OnRecvHandle::GS_INVEN_USE_HEROLEVELUP_ACK(const proto::GS_INVEN_USE_HEROLEVELUP_ACK* message,
                                                const IPACKET_ERROR* error) {
    // Released on every outcome, for the same reason as the lock in the handler above: an error
    // must not leave it held.
    RuntimeData::ReleaseInventoryPacket();
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    // Levelling up with items stores no assets and leaves the gem count alone, unlike
    // GS_HERO_GROWUP_ACK.
    Store(message->Item(), message->NewMark(), message->Hero(), message->Squads(), message->Units());
    TellOf(message->Squads());
}
void OnRecvHandle::GS_HERO_INFO_ACK(const proto::GS_HERO_INFO_ACK* message, const IPACKET_ERROR*) {
    if (!message || !message->HeroShow()) return;  // the player needn't know when a hero can't be shown
    // The event gets its own object in a shared pointer, so listeners can hold on to it for as
    // long as they show the hero.
    Raise(HERO_INFO_ACK_COMPLETE{std::make_shared<HeroShowObj>(*message->HeroShow())});
}
void OnRecvHandle::GS_HERO_SKILL_ENHANCE_ACK(const proto::GS_HERO_SKILL_ENHANCE_ACK& message) {
    Store(message.Hero(), message.Asset(), message.Item(), message.NewMark());
    // Comes after the Store, so listeners can read the enhanced hero at once.
    Raise(GameEvent::ID::HERO_SKILL_ENHANCE_COMPLETE);
}
void OnRecvHandle::GS_HERO_SKILL_RANDOM_ACK(const proto::GS_HERO_SKILL_RANDOM_ACK& message) {
    Store(message.Hero(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_HERO_SKILL_CONFIRM_ACK(const proto::GS_HERO_SKILL_CONFIRM_ACK& message) {
    Store(message.Hero(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_HERO_PIECE_PURCHASE_ACK(const proto::GS_HERO_PIECE_PURCHASE_ACK& message) {
    Store(message.Asset(), message.Item());
    // Here the balance is taken over each time, without a flag that says whether gems were spent.
    PaymentManager::UpdateGemCount(message.currCoin());
    // Only the first item is named in the toast. The list is checked before its first entry is
    // read; an empty one gives an empty ID, which finds no row, and so no toast appears.
    const ObjID piece = message.Item().empty() ? ObjID() : ObjID(message.Item()[0].ItemID());
    const ItemRow* const row = piece.IsEmpty() ? nullptr : COMMON_ITEM_INFO::Instance().GetTABLE(piece.KIND());
    if (row) ToastMessage::Show(Util::TextFormat("COMMON_HERO_CAMP_GEM_HERO_PIECE02", Util::Text(row->Name)));
}

// The commander's abilities

void OnRecvHandle::GS_COMMANDER_CHARGE_POINT_ACK(const proto::GS_COMMANDER_CHARGE_POINT_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_COMMANDER_POINT_UNLOCK_ACK(const proto::GS_COMMANDER_POINT_UNLOCK_ACK& message) {
    // The asset goes straight to the resource points and not through Store, as this reply has
    // nothing else to take over.
    User::ResourcePointContainer().Upsert(message.Asset());
}
void OnRecvHandle::GS_COMMANDER_MODIFY_SHAPE_ACK(const proto::GS_COMMANDER_MODIFY_SHAPE_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
    // Preset slots count from 1. A 0 names no slot, so the selected one stays as it is.
    if (message.CurrPreset() > 0) User::CommanderPresetContainer().SelectPresetSlot(message.CurrPreset());
}
void OnRecvHandle::GS_COMMANDER_PRESET_LEARN_ACK(const proto::GS_COMMANDER_PRESET_LEARN_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
    auto& presets = User::CommanderPresetContainer();
    presets.LockGameEvent([&] {
        // Selects the slot and sets its points within one LockGameEvent.
        presets.SelectPresetSlot(message.SlotNumb());
        presets.SetSlotConsumePoint(message.SlotNumb(), message.ConsumePoint());
    });
    // Learn isn't passed the slot number, unlike the calls above, so keep it after the slot has
    // been selected.
    presets.Learn(message.Learned());
}
void OnRecvHandle::GS_COMMANDER_PRESET_INITIALIZE_ACK(const proto::GS_COMMANDER_PRESET_INITIALIZE_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
    auto& presets = User::CommanderPresetContainer();
    presets.LockGameEvent([&] { presets.ClearPresetSlot(message.SlotNumb()); });
    ToastMessage::Show(Util::Text("COMMANDER_BUFF_RESET"));
}

// The commander's equipment

void OnRecvHandle::GS_COMMANDER_INVEN_EQUIP_ACK(const proto::GS_COMMANDER_INVEN_EQUIP_ACK& message) {
    Store(message.Asset());
    User::EquipmentSlotContainer().Upsert(message.Equipments());
    // At most one sound is played, and putting on comes first: if one piece replaces another and
    // both IDs are set, only the click is heard. The other sound is for taking a piece off. If the
    // list is empty, an attached piece doesn't count and the detached one decides.
    if (!message.Equipments().empty() && !ObjID(message.AttachEquip()).IsEmpty()) {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK_02);
    } else if (!ObjID(message.DetachEquip()).IsEmpty()) {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_DISMANTLE);
    }
}
template <class Message>
static ObjID StorePieces(const Message& message) {
    // The pieces go to two places, through Store and into the equipment slots, so that a piece the
    // commander is wearing is brought up to date as well.
    Store(message.Equipments(), message.Asset(), message.NewMark());
    User::EquipmentSlotContainer().Upsert(message.Equipments());
    // Callers get the first piece only, or an empty ID if the reply has none.
    return message.Equipments().empty() ? ObjID() : ObjID(message.Equipments()[0].ItemID());
}
void OnRecvHandle::GS_COMMANDER_EQUIP_UPGRADE_ACK(const proto::GS_COMMANDER_EQUIP_UPGRADE_ACK& message) {
    StorePieces(message);
}
void OnRecvHandle::GS_COMMANDER_EQUIP_AWAKEN_ACK(const proto::GS_COMMANDER_EQUIP_AWAKEN_ACK& message) {
    const ObjID piece = StorePieces(message);
    // Raised after a failed awakening too, so listeners must look at the second value before they
    // show a success.
    Raise(UI_EQUIPMENT_AWAKENUPGRADE{piece, message.AwakenSucceed()});
}
void OnRecvHandle::GS_COMMANDER_EQUIP_LOCK_ACK(const proto::GS_COMMANDER_EQUIP_LOCK_ACK& message) {
    User::EquipInventoryContainer().Upsert(message.Equipments());
    // The event is raised even if the list is empty, with null in place of the ID. Of several
    // pieces only the first is named.
    Raise(UPDATE_COMMANDER_EQUIPLOCK{message.Equipments().empty() ? nullptr : message.Equipments()[0].ItemID()});
}

// The commander's rewards and rank

void OnRecvHandle::GS_COMMANDER_ATTENDANCE_REWARD_ACK(const proto::GS_COMMANDER_ATTENDANCE_REWARD_ACK& message) {
    Store(message.Assets(), message.Items());
    // The attendance is brought up to date before the event, so that listeners see it with this
    // reward already taken.
    User::AttendanceContainer().Upsert(message.Attendance());
    // The braces build a list with a single entry, made of the kind and the step.
    Raise(UI_ATTENDANCE_REWARD{{{message.KIND(), message.RewardStep()}}});
    Store(message.NewMark());
    Util::SendFunnelLog(std::int64_t{390050});
}
void OnRecvHandle::GS_COMMANDER_ATTENDANCE_START_NFY(const proto::GS_COMMANDER_ATTENDANCE_START_NFY& message) {
    auto& runs = User::AttendanceContainer();
    runs.Upsert(message.Attendance());
    for (const auto& record : message.Attendance()) {
        // Each record sent is looked up again by its ID, since the type is read from the stored
        // run. A record that the container doesn't hold is skipped.
        const auto run = runs.GetData(runs.ExportObjID(record));
        if (run) runs.RefreshAttendance_GM(run->AttendanceTYPE);
    }
}
void OnRecvHandle::GS_COMMANDER_RANK_REWARD_ACK(const proto::GS_COMMANDER_RANK_REWARD_ACK& message) {
    Store(message.Assets(), message.Items());
    const bool hasItems = !message.Items().empty();
    // The counts are those of the last change to the inventory, so nothing may alter it between
    // the Store above and this call. Without items in the reply they could stem from an earlier
    // message; an empty list is passed instead.
    GUI_RewardItemDirector::ReserveResourceDirector(
        hasItems ? User::InventoryContainer().LastHandledItemCounts() : std::vector<ObjID>(),
        {.immediately = true, .oneByOne = false});
    Raise(GameEvent::ID::UI_RANK_SALARY_RECVED);
}
void OnRecvHandle::GS_COMMANDER_RANK_GET_ACK(const proto::GS_COMMANDER_RANK_GET_ACK& message) {
    // The ranks are refreshed before the event is added, so a window that redraws itself on it
    // finds the new ones.
    User::UserBaseData().RefreshData_Ranks(message);
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UI_RANK_HISTORY_UPDATED);
}

// The commander's looks

void OnRecvHandle::GS_COMMANDER_USE_CUSTOM_PORTRAIT_ACK(const proto::GS_COMMANDER_USE_CUSTOM_PORTRAIT_ACK& message) {
    // Takes over the setting that the server confirms, not the one the player asked for.
    User::UserBaseData().SetUseCustomPortrait(message.Use());
}
void OnRecvHandle::GS_COMMANDER_SKIN_SELECT_ACK(const proto::GS_COMMANDER_SKIN_SELECT_ACK& message) {
    User::CommanderSkinContainer().Upsert(message.CommanderSkin());
}

}  // namespace game
