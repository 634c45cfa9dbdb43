/*
 * Turns answers into bytes, hands them to the handlers that are registered for their message
 * types, and checks the field's containers, the player's data, the events told and the requests
 * sent back. No server takes part, so each test plays the server's side itself and decides when an
 * answer comes. The events are gathered in one string, which makes their order and number part of
 * each check. The field and the player's data are shared state, so the order of the messages
 * within a test matters.
 */
#include "app/Stage.h"
#include "core/system/Gzip.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "handlers/OnRecvHandle.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "model/player/UserBaseData.h"
#include "net/Error.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/proto/GS_FIELD.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "world/WorldObjectManager.h"

namespace game {
namespace {

// The field is thrown away before and after each test, so nothing seen in one test is known in the
// next. The player owns base, which is why messages about it also touch his own data.
struct FieldHandlers : GameFixture {
    const ObjID base{EnumCategory::IsleUser, 0, 7}, march{EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1};
    std::string heard;

    FieldHandlers() {
        Field::DestroyInstance();
        // Gives level of detail 1 a sector volume of 100. The sector that the eyesight test names
        // belongs to this level.
        LoadSample<COMMON_FIELD_SECTOR_INFO>(
            "[CONST]\nDEFAULT_SECTOR_VOLUME 100\n[LODTABLE]\nLODKIND SectorVolume\n1 100");
        User::Instance().IsleObjID = base;
        GameEventHandler::Instance().Dispatcher().AttachWholeListener(m_hear, eEventPriority::Normal);
    }
    ~FieldHandlers() override {
        // The listener writes into this fixture, so it must be gone from the dispatcher before the
        // fixture is.
        GameEventHandler::Instance().Dispatcher().DetachListener(m_hear);
        Field::DestroyInstance();
    }

    // Message only serves to find the handler by its index; the content comes from answer. The
    // bytes stay in a local variable so that they live until the handler returns. The null stands
    // for an answer without an error.
    template <class Message>
    static void Receive(const auto& answer) {
        const auto bytes = ToBytes(answer);
        const MessageType* const type = FindMessageType(Message::kIndex);
        OnRecvHandle::Find(type->id)(Root(bytes), nullptr);
    }

private:
    OnEventDispatchDelegate m_hear = [this](std::string_view id, const EventParam&) {
        // Keeps what follows the first dot, so "A.B" is noted as "B ". Without a dot, find gives
        // npos, adding one wraps it to 0, and the whole name is kept.
        heard.append(id.substr(id.find('.') + 1)).append(" ");
    };
};

TEST_F(FieldHandlers, TheFirstSightOfTheFieldIsTold) {
    const auto objects =
        ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{.SimpleGameObjects = {{.GameObjID = base, .PosX = 5}}});
    const answer::GS_FIELD_EYESIGHT_UPDATE_ACK sight{.EyesightLOD = 1,
                                                     .FieldObjectSectorIDs = {FieldSector(0, 0, EnumLODType::LOD_1).ID},
                                                     .CompSimpleGameObjects = Util::GZipHelper::Compress(objects),
                                                     .FieldTasks = {{.GameObjID = march, .State = 1}}};
    // With the flag down, the first answer also tells the FIRST event. The second, equal answer
    // must update the same data without telling it again.
    RuntimeData::NetDataStateInfo.HasGottenFieldObjectData = false;
    WorldObjectManager::ViewServerID = 1;
    Field::Instance().TurnOnEyesight();
    Receive<proto::GS_FIELD_EYESIGHT_UPDATE_ACK>(sight);
    Receive<proto::GS_FIELD_EYESIGHT_UPDATE_ACK>(sight);
    EXPECT_TRUE(Field::FieldObjectContainer().Contains(base) && Field::FieldTaskContainer().Contains(march));
    EXPECT_EQ(heard,
              "DATA_BASE_INFO_FIELD_OBJECT DATA_BASE_INFO_FIELDTASK DATA_BASE_INFO_FIELD_OBJECT_FIRST "
              "DATA_BASE_INFO_FIELD_OBJECT DATA_BASE_INFO_FIELDTASK ");

    Field::Instance().TurnOffEyesight();
    // The base is still known from the answers above, so the container is emptied to show that the
    // late one adds nothing.
    Field::FieldObjectContainer().Clear();
    Receive<proto::GS_FIELD_EYESIGHT_UPDATE_ACK>(sight);  // comes after the player has left the field map
    EXPECT_EQ(Field::FieldObjectContainer().Count(), 0);
    // The server in view is a static value and would stay set for the tests that follow.
    WorldObjectManager::ViewServerID = 0;
}

TEST_F(FieldHandlers, AnUnknownMarchIsAskedFor) {
    // The short form only changes a march the client already has. For an unknown one, the handler
    // has to ask for the full record.
    const answer::GS_FIELD_TASK_SIMPLE_UPDATE_NFY change{
        .FieldTaskSimpleInfo = answer::INFO_FIELD_TASK_SIMPLE{.GameObjID = march, .State = 104, .DefenderID = base}};
    Receive<proto::GS_FIELD_TASK_SIMPLE_UPDATE_NFY>(change);
    EXPECT_EQ(ObjID(Asked<proto::GS_FIELD_TASK_UPDATE_REQ>()->GameObjID()), march);

    const auto full = ToBytes(answer::INFO_FIELD_TASK{.GameObjID = march, .State = 1});
    Receive<proto::GS_FIELD_TASK_UPDATE_NFY>(
        answer::GS_FIELD_TASK_UPDATE_NFY{.CompFieldTaskInfos = Util::GZipHelper::Compress(full)});
    // The full record has told events of its own, which are not part of this check.
    heard.clear();
    Receive<proto::GS_FIELD_TASK_SIMPLE_UPDATE_NFY>(change);
    // The march is aimed at the player's base, so it is told first as one that affects him and
    // then as a changed march. State 104 has replaced the 1 of the full record and counts as
    // collecting.
    EXPECT_EQ(heard, "DATA_BASE_INFO_FIELDTASK_AFFECT_ME DATA_BASE_INFO_FIELDTASK ");
    EXPECT_TRUE(Field::FieldTaskContainer().GetData(march)->IsResourceCollecting());
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(FieldHandlers, ThePlayersBaseMovesWithItsRecord) {
    User::Instance().PosX = 5;
    answer::GS_FIELD_OBJECT_NFY moved{.FieldObjects = {{.GameObjID = base, .Pos_X = 9, .Pos_Y = 2}}};
    Receive<proto::GS_FIELD_OBJECT_NFY>(moved);
    // The base already stands at 9 now, so the record is told again but the forced move isn't.
    Receive<proto::GS_FIELD_OBJECT_NFY>(moved);
    EXPECT_EQ(User::Instance().PosX, 9);
    EXPECT_EQ(heard,
              "DATA_BASE_INFO_FIELD_OBJECT DISPATCH_FIELD_OBJECT_MY_ISLE_FORCE_MOVE DATA_BASE_INFO_FIELD_OBJECT ");
    moved.Status = EnumFieldObjectStatus::Leave;
    Receive<proto::GS_FIELD_OBJECT_NFY>(moved);
    EXPECT_FALSE(Field::FieldObjectContainer().Contains(base));
}

TEST_F(FieldHandlers, MissilesFlyOneAfterTheOther) {
    // The checks come 0.3, 0.8 and 3.8 seconds after the message. One missile has started at the
    // first check and a second one by the next, although both came in the same message.
    Receive<proto::GS_FIELD_MISSILE_ATTACK_NFY>(
        answer::GS_FIELD_MISSILE_ATTACK_NFY{.MissileInfo = {{.OwnerID = 1}, {}, {.OwnerID = 2}}});
    pass(0.3);
    EXPECT_EQ(heard, "FIELD_MISSILE_ATTACK ");
    pass(0.5);
    EXPECT_EQ(heard, "FIELD_MISSILE_ATTACK FIELD_MISSILE_ATTACK ");
    pass(3);
    EXPECT_TRUE(heard.ends_with("FIELD_MISSILE_ATTACK_END FIELD_MISSILE_ATTACK_END "));
}

TEST_F(FieldHandlers, DetailsAreAskedForWhenTheyAreOld) {
    const answer::GS_FIELD_OBJECT_DETAIL_ACK details{.GameObjects = {{.GameObjID = base, .Pos_X = 5}}};
    auto& objects = Field::FieldObjectContainer();
    std::string told;
    // Asks for the base's details and notes each time the callback runs: "yes" with an object,
    // "no" without one. If the callback has to wait for the server, nothing is noted yet.
    const auto look = [&] {
        objects.CallFieldObjectDetail(base, [&](const auto& object) { told += object ? "yes " : "no "; });
    };
    look();
    EXPECT_EQ(told, "no ");  // the client doesn't know the base yet
    Receive<proto::GS_FIELD_OBJECT_DETAIL_ACK>(details);
    look();
    EXPECT_EQ(told, "no yes ");
    // After 11 seconds the details count as old. The look therefore sends a request and its
    // callback waits for the answer.
    pass(11);
    look();
    EXPECT_EQ(told, "no yes ");
    EXPECT_TRUE(Asked<proto::GS_FIELD_OBJECT_DETAIL_REQ>());
    Receive<proto::GS_FIELD_OBJECT_DETAIL_ACK>(details);
    // The first answer has used up the waiting callback, so the second one tells nobody.
    Receive<proto::GS_FIELD_OBJECT_DETAIL_ACK>(details);
    EXPECT_EQ(told, "no yes yes ");
    pass(11);
    look();
    // The callback has waited too long and is dropped, so the answer below still brings no third
    // "yes".
    pass(11);  // no answer comes in time
    Receive<proto::GS_FIELD_OBJECT_DETAIL_ACK>(details);
    EXPECT_EQ(told, "no yes yes ");
}

TEST_F(FieldHandlers, ASearchTellsWhatItCostAndKeepsTheRest) {
    const ObjID near(EnumCategory::Monster, 1, 1), far(EnumCategory::Monster, 1, 2);
    auto& radar = User::RaderSearchContainer();
    // The player has 5 points and the answer says 4 are left. The cost isn't in the message; it
    // shows only as this drop, so the points must be there before the answer comes.
    Give(EnumResourcePoint::CommanderSearchPoint, 5);
    Receive<proto::GS_FIELD_SEARCH_ACK>(answer::GS_FIELD_SEARCH_ACK{
        .IsNewSearch = true,
        .SearchTarget = {{.GameObjID = far, .PosX = 50}, {.GameObjID = near, .PosX = 5}},
        .Asset = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::CommanderSearchPoint), .Value = 4}},
        .IsTargetChanged = true,
        .ChangedLevel = 3});
    EXPECT_TRUE(radar.nowSearching && radar.searching.targetChanged);
    EXPECT_EQ(radar.searching.consumedPoint, EnumResourcePoint::CommanderSearchPoint);
    EXPECT_EQ(radar.selected.level, 3);
    // The nearer monster is second in the answer, so taking the first entry would fail here. The
    // chosen one leaves the container and the other stays for later.
    EXPECT_EQ(radar.popDataForBattleReady.targetID, near);
    EXPECT_TRUE(radar.Contains(far) && !radar.Contains(near));

    // A refusal must also end the search, or the player would go on waiting with the flags of the
    // last answer.
    Refuse(ePACKET_ID::GS_FIELD_SEARCH_ACK, static_cast<int>(proto::Error::E_FIELD_OBJECT_NOT_FOUND));
    EXPECT_FALSE(radar.nowSearching || radar.searching.targetChanged);
}

}  // namespace
}  // namespace game
