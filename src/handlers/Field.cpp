/*
 * Applies the server's messages about the world map to the client's model, and tells the UI about
 * them. Sight updates, object notices and march notices feed the containers of `Field`, while
 * searches fill a list of targets in the radar container, from which the closest is taken and
 * shown. Changes of marches from notices go through `ChangeMarches`, which gathers them into one
 * event; the marches in a sight update go through `SetMarches`, which also drops what the server
 * no longer lists. Most handlers store first and raise events afterwards, so that listeners find
 * the new state. Handlers that receive an error pointer deal with the errors that have a text of
 * their own before the general error message.
 */
#include "model/field/Field.h"

#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "engine/Timer.h"
#include "events/ClientEvents.h"
#include "events/FieldEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/field/DummyFieldTask.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldSectorManager.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskDetailData.h"
#include "model/field/RadarSearch.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/troops/SquadContainer.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/GS_DUMMY.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_USER.h"
#include "net/proto/INFO_SIMPLE.h"
#include "requests/Field.h"
#include "ui/debug/GUI_DebugFieldSearchPopup.h"
#include "ui/field/GUI_FieldRallyTroopInfoPopup.h"
#include "ui/guild/GUI_GuildJointAttackSquadPopup.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/WorldObjectManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/sound/SoundManager.h"

namespace game {

// What is in sight

// The server lists all marches that the player may see. Marches of others that it doesn't list are out of sight, and
// are removed.
static void SetMarches(const proto::List<proto::INFO_FIELD_TASK>& marches) {
    auto& known = Field::FieldTaskContainer();
    // Only in the field stage does a missing march count as out of sight. In other stages the list
    // just adds and updates.
    if (GameFlow::IsAt(StageType::StageField)) {
        HashSet<ObjID> named;
        for (const auto& march : marches) named.insert(ObjID(march.GameObjID()));
        // The IDs are collected first, because removing marches while walking through the
        // repository would disturb the loop.
        std::vector<ObjID> gone;
        for (const auto& [id, march] : known.Repository()) {
            // Some marches stay though they aren't listed. If 1, 2 and 3 are known, 3 is such an
            // exception and the server lists 2 and 4, then only 1 is removed, and 2, 3 and 4
            // remain after the upsert.
            if (!named.contains(id) && !march->IsExceptTarget_OutOfSight()) gone.push_back(id);
        }
        known.LockGameEvent([&] { known.Remove(gone); });
    }
    known.Upsert(marches);
}

void OnRecvHandle::GS_FIELD_EYESIGHT_UPDATE_ACK(const proto::GS_FIELD_EYESIGHT_UPDATE_ACK* message,
                                                const IPACKET_ERROR* error) {
    // This error gets a toast with both server IDs, to show which two disagree. It must be checked
    // before the general error message, which would otherwise take it.
    if (Is(error, proto::Error::E_FIELD_INVALID_PARAMETER_EYESIGHT_SERVID)) {
        ToastMessage::Show({.Message = *Format("GS_FIELD_EYESIGHT_UPDATE_ACK Error ServerID : {0} / ViewServerID : {1}",
                                               LocalData::ServerID.Value(), WorldObjectManager::ViewServerID),
                            .Priority = true,
                            .keepAliveTimeSec = 7,
                            .duplicatable = true});
        return;
    }
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    std::vector<FieldSector> sectors;
    for (const std::uint64_t id : message->FieldObjectSectorIDs()) sectors.emplace_back(id);
    if (Field::FieldSectorManager().Upsert(sectors) > 0) Field::FieldSectorManager().Verify();
    // An answer without sectors changes neither objects nor marches, and removes nothing stale. It
    // still counts as the first field data below.
    if (!sectors.empty()) {
        const Nested<proto::INFO_SIMPLE_GAMEOBJECTS> objects(message->CompSimpleGameObjects());
        if (objects && Field::Instance().IsEyesightOn()) {  // else the player has left, and nothing would remove them
            Field::FieldObjectContainer().UpsertBySector(static_cast<EnumLODType>(message->EyesightLOD()), sectors,
                                                         objects->SimpleGameObjects());
        }
        // The marches come either as a plain list or packed. If the packed form can't be read,
        // `SetMarches` isn't called at all: an empty list would remove the marches in sight.
        if (message->IsFieldTaskCompressed() != 1) {
            SetMarches(message->FieldTasks());
        } else if (const Nested<proto::INFO_FIELD_TASKS> marches(message->CompFieldTasks()); marches) {
            SetMarches(marches->FieldTasks());
        }
        // What was known before a login, and hasn't been named since, is gone. During the login, the player's own
        // marches are still to come.
        if (RuntimeData::NetDataStateInfo.GotUserContentsInfo) {
            Field::FieldObjectContainer().RemoveStale();
            const int ended = Field::FieldTaskContainer().RemoveStale();
            if (ended > 0) WFieldObjContainer::RefreshAll();  // the notice of a rally may still invite the player
        }
    }
    // `exchange` sets the flag and returns its old value, so the event is raised only by the first
    // answer that gets this far. Answers with an error return earlier and leave the flag as it
    // was.
    if (!std::exchange(RuntimeData::NetDataStateInfo.HasGottenFieldObjectData, true)) {
        Raise(GameEvent::ID::DATA_BASE_INFO_FIELD_OBJECT_FIRST);
    }
}

// Sets the new place of the player's base. What the server has sent about the land around it is outdated then.
static void SetMyPlace(FieldCell cell, std::string_view eventID) {
    // The position is set before the event, so that listeners read the new place. The event's ID
    // tells them whether the base was moved by force or by a march of the player.
    User& user = User::Instance();
    user.PosX = cell.x, user.PosY = cell.y;
    Field::FieldSectorManager().RefreshSectorsAsExpired(FieldSector::Of(cell));
    Raise(eventID);
}

static void RemoveObjects(const proto::List<proto::INFO_GAMEOBJECT>& objects) {
    for (const auto& object : objects) {
        const ObjID id(object.GameObjID());
        // The last record of a guild's building says how the building ended.
        if (id.Category() == EnumCategory::GuildBuilding) Field::FieldObjectContainer().Upsert(object);
        Field::FieldObjectContainer().Remove(id);
        // The radar's targets are kept apart from the field's objects. Without this, a search
        // could still lead the player to an object that is gone.
        User::RaderSearchContainer().Remove(id);
    }
}

void OnRecvHandle::GS_FIELD_OBJECT_NFY(const proto::GS_FIELD_OBJECT_NFY& message) {
    // The status holds for the whole message, not for a single object. Delete and Leave both
    // remove the objects; other statuses store them.
    const auto status = static_cast<EnumFieldObjectStatus>(message.Status());
    if (status == EnumFieldObjectStatus::Delete || status == EnumFieldObjectStatus::Leave) {
        return RemoveObjects(message.FieldObjects());
    }
    Field::FieldObjectContainer().SetFieldObjectData(message.FieldObjects());
    for (const auto& object : message.FieldObjects()) {
        const User& user = User::Instance();
        const FieldCell cell{object.Pos_X(), object.Pos_Y()};
        // Most records of the player's base just repeat its place. With the base at (100, 200), a
        // record with (100, 200) does nothing more, while (101, 200) sets the new place and
        // expires the sectors. A move that GS_FIELD_TASK_ISLE_MOVE_ACK has already applied
        // therefore isn't reported again as a forced one.
        if (ObjID(object.GameObjID()) == user.IsleObjID && cell != FieldCell{user.PosX, user.PosY}) {
            SetMyPlace(cell, GameEvent::ID::DISPATCH_FIELD_OBJECT_MY_ISLE_FORCE_MOVE);
        }
    }
}

void OnRecvHandle::GS_FIELD_OBJECT_DETAIL_ACK(const proto::GS_FIELD_OBJECT_DETAIL_ACK& message) {
    Field::FieldObjectContainer().SetFieldObjectData(message.GameObjects());
    const auto outdated = Taken<std::vector<ObjID>>(message.InvalidIDs());
    // The world's view forgets each outdated object before the model removes them together.
    for (const ObjID& id : outdated) WFieldObjContainer::Forget(id);
    Field::FieldObjectContainer().Remove(outdated);
}

void OnRecvHandle::GS_FIELD_USER_OUTPOST_UPGRADE_ACK(const proto::GS_FIELD_USER_OUTPOST_UPGRADE_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
}

void OnRecvHandle::GS_FIELD_MISSILE_ATTACK_NFY(const proto::GS_FIELD_MISSILE_ATTACK_NFY& message) {
    // The first missile starts at 0.1 and ends at 2.6, the second at 0.6 and 3.1, the third at 1.1
    // and 3.6. Their flights overlap, so a listener must tell them apart by the attack that both
    // events carry.
    double start = 0.1;  // seconds; the missiles start one after the other
    for (const auto& missile : message.MissileInfo()) {
        // A missile without an owner is skipped before `start` advances, so it leaves no gap in
        // the sequence.
        if (missile.OwnerID() == 0) continue;
        const FIELD_MISSILE_ATTACK attack{missile.ShooterID(), missile.OwnerID(), missile.FieldTaskID(),
                                          static_cast<EnumMissileType>(missile.Type()), missile.KIND()};
        // The timers fire after this handler has returned, so each keeps its own copy of the
        // attack instead of a reference.
        engine::after(start, [attack] { Raise(attack); });
        engine::after(start + 2.5, [attack] { Raise(GameEvent::ID::FIELD_MISSILE_ATTACK_END, attack); });
        start += 0.5;
    }
}

// Searches. The view moves to what was found.

static EnumMonsterType MonsterType(const ObjID& id) {
    // Only monsters are looked up in the table. Other IDs give Invalid, so callers may pass the ID
    // of any object without checking its category.
    if (id.Category() != EnumCategory::Monster) return EnumMonsterType::Invalid;
    return COMMON_MONSTER_INFO::Instance().GetMonsterType(static_cast<std::int64_t>(id.KIND()));
}
static void ToastText(std::string_view key) {
    ToastMessage::Show(std::string(Util::Text(key)));
}

// The answers of three different searches share these getters but no common type, hence the
// template.
template <class Answer>
static void SetTargets(const Answer& answer) {
    User::RaderSearchContainer().SetTargets(answer.SearchTarget(), answer.Layer(), answer.PosX(), answer.PosY());
}
static void ShowClosest(bool isForBattle) {
    // Takes the target off the list, so the next call gives the next closest. With no target left,
    // the view stays where it is.
    const auto target = User::RaderSearchContainer().PopClosestSearchTarget(isForBattle);
    if (!target) return;
    // Only a search for battle clicks its target, and only if that is an Empire monster. With
    // other targets, the view just moves there.
    const bool click = isForBattle && MonsterType(target->MyObjID) == EnumMonsterType::Empire;
    Util::ShowOnField(
        {.cell = {target->PosX, target->PosY}, .target = target->MyObjID, .click = click, .inTurn = isForBattle});
}

// Stores the resources, and returns the one that the search has cost: search points, or gold once these are used up.
static EnumResourcePoint StorePrice(const proto::List<proto::INFO_ASSET>& resources) {
    constexpr EnumResourcePoint kPrices[] = {EnumResourcePoint::CommanderSearchPoint, EnumResourcePoint::Gold};
    auto& points = User::ResourcePointContainer();
    // The amounts must be read before the store, which overwrites them. The price is found by
    // comparing the two.
    const std::int64_t before[] = {points.GetAmount(kPrices[0]), points.GetAmount(kPrices[1])};
    Store(resources);
    for (int i = 0; i < 2; ++i) {
        // The first amount that fell is the price. If the search points stay at 10 and gold falls
        // from 500 to 400, it is Gold. If both fall, the search points win, as they come first; if
        // neither does, the result is NonePoint.
        if (points.GetAmount(kPrices[i]) < before[i]) return kPrices[i];
    }
    return EnumResourcePoint::NonePoint;
}

void OnRecvHandle::GS_FIELD_SEARCH_ACK(const proto::GS_FIELD_SEARCH_ACK* message, const IPACKET_ERROR* error) {
    auto& radar = User::RaderSearchContainer();
    // Each answer, even an error, ends the search that was under way. Only a success sets the time
    // and the details again further down.
    radar.nowSearching.reset();
    radar.searching = {};
    if (error) radar.targetTalk.clear();
    if (Is(error, proto::Error::E_FIELD_OBJECT_NOT_FOUND)) return ToastText("BASE_UI_RADAR_DETAIL_DESC_13");
    if (Is(error, proto::Error::E_BUILDING_RADAR_NOT_SEARCHABLE_LEVEL)) {
        const auto level = COMMON_BUILDING_INFO::Instance().GetSearchableRadarLevel(radar.selected.level);
        ToastMessage::Show(Util::TextFormat("BASE_UI_RADAR_DETAIL_DESC_11", level));
        return;
    }
    // Returns only if the popup was really shown. Otherwise the error goes on to the general
    // message, so that the player isn't left without an answer.
    if (Is(error, proto::Error::E_BUILDING_NOT_EXIST) && Util::ShowRadarBaseNotExistDistrictPopup()) return;
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;

    radar.nowSearching = GameTimer::Now();
    radar.searching.consumedPoint = StorePrice(message->Asset());
    // Without a new search, the targets of the last one are kept, and `ShowClosest` takes the next
    // of them. So a repeated search walks through one list until the server sends another.
    if (message->IsNewSearch()) SetTargets(*message);
    if (message->IsTargetChanged()) {
        // The server may have searched for something other than what was selected. The selection
        // follows it, and the flag records that the target differs from the player's choice.
        radar.searching.targetChanged = true;
        Take(radar.selected.category, message->ChangedCategory());
        Take(radar.selected.kind, message->ChangedKind());
        Take(radar.selected.level, message->ChangedLevel());
    }
    ShowClosest(true);
}

void OnRecvHandle::GS_FIELD_POS_SEARCH_ACK(const proto::GS_FIELD_POS_SEARCH_ACK* message, const IPACKET_ERROR* error) {
    if (Is(error, proto::Error::E_FIELD_OBJECT_NOT_FOUND)) return ToastText("BASE_UI_RADAR_DETAIL_DESC_13");
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    const ObjID id(message->TargetObjID());
    const EnumCategory category = id.Category();
    // Decides whether the object is also clicked once the view is there. Of the monsters, only
    // Empire and GuildRaid are; a rally from the chat is clicked whatever its category.
    const bool opens = category == EnumCategory::IsleUser || category == EnumCategory::IsleResource ||
                       category == EnumCategory::GuildBuilding || MonsterType(id) == EnumMonsterType::Empire ||
                       MonsterType(id) == EnumMonsterType::GuildRaid ||
                       static_cast<EnumFieldObjectFindType>(message->FindType()) == EnumFieldObjectFindType::ChatRally;
    // The object may be missing although the place is known. Then the view moves there without a
    // click.
    Util::ShowOnField({.cell = {message->PosX(), message->PosY()}, .target = id, .click = opens && !id.IsEmpty()});
}

void OnRecvHandle::GS_FIELD_DEBUG_SEARCH_ACK(const proto::GS_FIELD_DEBUG_SEARCH_ACK& message) {
    if (message.IsNewSearch()) SetTargets(message);
    // The target is taken off the list even if no popup is open to show it.
    const auto nearest = User::RaderSearchContainer().PopClosestSearchTarget(false);
    GUIScene* const scene = GUIScene::Instance();
    auto* const popup = scene ? scene->GetDisplay<GUI_DebugFieldSearchPopup>() : nullptr;
    if (popup && popup->IsOpened()) popup->ShowFound(nearest);
}

void OnRecvHandle::GS_USER_FIND_FIELD_OBJECT_ACK(const proto::GS_USER_FIND_FIELD_OBJECT_ACK* message,
                                                 const IPACKET_ERROR* error) {
    auto& radar = User::RaderSearchContainer();
    radar.nowSearching.reset();
    radar.searching = {};
    // The server's logic error is shown as "not found", with the same text as in the other
    // searches. Other errors end here without a message.
    if (Is(error, proto::Error::E_SERVER_LOGIC)) ToastText("BASE_UI_RADAR_DETAIL_DESC_13");
    if (error || !message) return;
    // Unlike GS_FIELD_SEARCH_ACK, this answer always brings its own targets, so they replace the
    // old ones without a check.
    SetTargets(*message);
    ShowClosest(false);
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay("GUI_SearchButtonWindow");
}

// Marches

// Whether the object holds troops of the player, or is his own.
static bool HostsMySquad(const ObjID& id) {
    return User::SquadContainer().IsExistSquadInHostID(id) || Field::FieldObjectContainer().IsMyFieldObject(id);
}
static void TellPlayer(const FieldTaskObj& march) {
    // A march of the player against others raises both events, the second with false. A march of
    // others against him raises only the second, with true. Where neither side hosts his troops,
    // nothing is raised.
    const bool attackedMe = HostsMySquad(march.DefenderID);
    const bool isMine = HostsMySquad(march.AttackerID);
    if (isMine) Raise(DATA_BASE_INFO_FIELDTASK_MINE{march.MyObjID});
    if (isMine || attackedMe) Raise(DATA_BASE_INFO_FIELDTASK_AFFECT_ME{march.MyObjID, attackedMe});
}

// Applies `change` to the marches. Listeners first hear of each march that concerns the player, then of all changes at
// once.
template <class Change>
static int ChangeMarches(const Change& change) {
    auto& marches = Field::FieldTaskContainer();
    DATA_BASE_INFO_FIELDTASK changed;
    int count = 0;
    // The lock keeps the container from raising events for this change, as the single event below
    // stands for them. `change` must return how many marches it touched.
    marches.LockGameEvent([&] { count = change(marches); });
    for (const eObjState state : {eObjState::Added, eObjState::Updated, eObjState::Removed}) {
        // If nothing was changed, no marches are gathered. The alert screen is still checked, and
        // the event is raised with an empty list.
        if (count == 0) break;
        // Removed marches are included too, with a flag, so that listeners also hear of a march
        // that has ended.
        for (const auto& march : marches.LastHandledObjs(state)) changed.AddTask(march, state == eObjState::Removed);
    }
    for (const auto& [id, march] : changed.dicChangedData) TellPlayer(*march);
    GUI_AlertBgScreen::CheckOpenAlertScreen();
    Raise(changed);
    return count;
}

void OnRecvHandle::GS_FIELD_TASK_UPDATE_NFY(const proto::GS_FIELD_TASK_UPDATE_NFY& message) {
    const Nested<proto::INFO_FIELD_TASK> march(message.CompFieldTaskInfos());
    if (march) ChangeMarches([&](auto& marches) { return marches.Upsert(*march); });
}
void OnRecvHandle::GS_FIELD_TASK_RALLY_UPDATE_NFY(const proto::GS_FIELD_TASK_RALLY_UPDATE_NFY& message) {
    const Nested<proto::INFO_FIELD_TASKS> rallies(message.CompFieldTaskInfos());
    if (rallies) ChangeMarches([&](auto& marches) { return marches.Upsert(rallies->FieldTasks()); });
}
void OnRecvHandle::GS_FIELD_TASK_SIMPLE_UPDATE_NFY(const proto::GS_FIELD_TASK_SIMPLE_UPDATE_NFY& message) {
    const auto* const march = message.FieldTaskSimpleInfo();
    if (!march) return;
    const int known = ChangeMarches([&](auto& marches) { return marches.Update(*march); });
    // The short record can only update a march that is already known. A count of 0 means that it
    // isn't, so its full data is requested.
    if (known == 0) SendHandle::SendGS_FIELD_TASK_UPDATE_REQ(march->GameObjID());
}

void OnRecvHandle::GS_FIELD_CITYTOWER_MISSILE_ATTACK_NFY(const proto::GS_FIELD_CITYTOWER_MISSILE_ATTACK_NFY& message) {
    // Raised first and in any case: the shot is reported even if no marches come with it, or they
    // can't be read.
    Raise(FIELD_CITYTOWER_MISSILE_ATTACK{message.TowerID(), message.Damage()});
    const Nested<proto::INFO_FIELD_TASKS> hit(message.CompFieldTaskInfos());
    if (hit) ChangeMarches([&](auto& marches) { return marches.Upsert(hit->FieldTasks()); });
}

void OnRecvHandle::GS_FIELD_TASK_CREATE_ACK(const proto::GS_FIELD_TASK_CREATE_ACK& message) {
    Store(message.Squads(), message.Asset(), message.Item());
}
void OnRecvHandle::GS_FIELD_TASK_CANCEL_ACK(const proto::GS_FIELD_TASK_CANCEL_ACK& message) {
    Store(message.Asset(), message.Item(), message.NewMark());
}
void OnRecvHandle::GS_FIELD_TASK_ACCELERATION_ACK(const proto::GS_FIELD_TASK_ACCELERATION_ACK* message,
                                                  const IPACKET_ERROR* error) {
    // The march has just ended. The player sees that, so he needn't be told.
    if (Is(error, proto::Error::E_FIELD_TASK_NOT_CHANGED)) return;
    if (NetErrorHelper::ShowErrorMsg(error) || !message) return;
    // The sound comes after the error checks, so it is heard only if the item really took effect.
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_USE_ITEM);
    Store(message->Asset(), message->Item(), message->NewMark());
}

void OnRecvHandle::GS_FIELD_TASK_ISLE_MOVE_ACK(const proto::GS_FIELD_TASK_ISLE_MOVE_ACK& message) {
    // The cooldown is reported inside the answer itself, not as a packet error. Nothing is stored
    // then.
    if (static_cast<proto::Error>(message.Error()) == proto::Error::E_MOVE_COOLTIME) {
        const std::string left = Util::TimeSpanToDigitalString(message.ExpireCoolTime(), {.absolutely = true});
        MessageBox::Show(std::string(Util::Text("UI_COMMON_NOTICE")),
                         Util::TextFormat("COMMON_SYSTEM_MESSAGE_MOVE_ERROR_TIMELIMIT", left));
        return;
    }
    // The answer may come without the base. The place then stays as it is, but the assets, items
    // and marks are still stored.
    if (const auto* const base = message.GameObject()) {
        SetMyPlace({base->Pos_X(), base->Pos_Y()}, GameEvent::ID::DISPATCH_FIELD_OBJECT_MY_ISLE_TASK_MOVE);
    }
    Store(message.Asset(), message.Item(), message.NewMark());
}

void OnRecvHandle::GS_FIELD_TASK_INFO_ACK(const proto::GS_FIELD_TASK_INFO_ACK& message) {
    // An empty answer opens nothing. The code for a joint attack relies on this, as it reads the
    // first record without a check.
    if (message.Infos().empty()) return;
    // A rally shows each of its members; a joint attack shows only the first record, even if more
    // were sent.
    if (message.IsRally()) {
        GUI_FieldRallyTroopInfoPopup::PARAM rally;
        for (const auto& member : message.Infos()) {
            rally.members.emplace_back(std::make_shared<const FieldTaskDetailData>(member));
        }
        return void(Open<GUI_FieldRallyTroopInfoPopup>(std::move(rally)));
    }
    Open<GUI_GuildJointAttackSquadPopup>(
        GUI_GuildJointAttackSquadPopup::PARAM(FieldTaskDetailData(*message.Infos().begin())));
}

void OnRecvHandle::GS_FIELD_TASK_RALLY_START_ACK(const proto::GS_FIELD_TASK_RALLY_START_ACK*,
                                                 const IPACKET_ERROR* error) {
    // Concerns the player who tried to start the rally. The notice below uses the same error, but
    // says that a rally was cancelled.
    if (Is(error, proto::Error::E_FIELD_TASK_RALLY_START_FAIL_ALONE)) {
        return ToastText("COMMON_MESSAGE_CANNOT_RALLY_ALONE");
    }
    NetErrorHelper::ShowErrorMsg(error);
}
void OnRecvHandle::GS_FIELD_TASK_RALLY_START_NFY(const proto::GS_FIELD_TASK_RALLY_START_NFY& message) {
    if (static_cast<proto::Error>(message.ErrorCode()) == proto::Error::E_FIELD_TASK_RALLY_START_FAIL_ALONE) {
        ToastText("COMMON_MESSAGE_CANCEL_RALLY_ALONE");
    }
}
void OnRecvHandle::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_NFY(const proto::GS_FIELD_TASK_RALLY_MEMBER_CANCEL_NFY&) {
    ToastText("COMMON_MESSAGE_RALLY_KICK");
}
void OnRecvHandle::GS_FIELD_TASK_RELAY_ACTION_CANCEL_ACK(const proto::GS_FIELD_TASK_RELAY_ACTION_CANCEL_ACK& message) {
    // A cancel that failed is passed over in silence.
    if (!message.CancelSuccess()) return;
    ToastMessage::Show(Util::TextFormat("COMMON_MESSAGE_3TIMES_BATTLE_END3", message.RelayActionMaxCount()));
}
void OnRecvHandle::GS_FIELD_TASK_RELAY_ACTION_CANCEL_NFY(const proto::GS_FIELD_TASK_RELAY_ACTION_CANCEL_NFY& message) {
    // The server sends the text as an error number, though this is a notice and not a failed
    // request.
    ToastMessage::Show(NetErrorHelper::GetErrorMsg(static_cast<proto::Error>(message.MsgErrorID())));
}

// A hero's troop that belongs to the story. It isn't among the marches; only its view knows it.
void OnRecvHandle::GS_DUMMY_FIELD_TASK_UPDATE_NFY(const proto::GS_DUMMY_FIELD_TASK_UPDATE_NFY& message) {
    if (const auto* const march = message.DummyFieldTask()) DummyFieldTask::Set(*march);
}
void OnRecvHandle::GS_DUMMY_FIELD_TASK_FINISH_NFY(const proto::GS_DUMMY_FIELD_TASK_FINISH_NFY&) {
    // The troop is removed before the event, so that listeners no longer find it.
    DummyFieldTask::Remove();
    Raise(GameEvent::ID::FIELD_DUMMY_TASK_FINISH_NFY);
}

}  // namespace game
