/*
 * Checks for six request fields whether they are in the message at all, whatever they hold. Each
 * case sends one request, takes it back with Asked and tells whether the field is there; the loop
 * at the end compares that with what is expected. The fixture has already taken its login request
 * away.
 */
#include "core/Enums.h"
#include "net/SessionFixture.h"
#include "net/proto/GS_CHATROOM.h"
#include "net/proto/GS_COMMANDER.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_LOGIN.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/GS_USER.h"
#include "requests/Chat.h"
#include "requests/Field.h"
#include "requests/Heroes.h"
#include "requests/Missions.h"
#include "requests/Player.h"
#include "requests/Session.h"

namespace game {
namespace {

struct EmptyFields : SessionFixture {
    EmptyFields() {
        Connect();
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

// To the server, an id of zeros or an empty list differs from a missing field.
TEST_F(EmptyFields, TravelUnlessTheServerExpectsNone) {
    const ObjID id(1, 2);
    struct Case {
        const char* name;
        bool travels;
        // Sends the case's request as well as reading it, so it is called once for each case.
        std::function<bool()> isThere;
    };
    const Case cases[] = {
        {"the building of all secret operations", false,
         [&] {
             SendHandle::SendGS_UNIT_MISSION_REFRESH_REQ();
             return Asked<proto::GS_UNIT_MISSION_REFRESH_REQ>()->BuildingID() != nullptr;
         }},
        {"what a changed bookmark marks", false,
         [&] {
             SendHandle::SendGS_USER_BOOKMARK_UPDATE_REQ(id, 1, "here", 2, 3);
             return Asked<proto::GS_USER_BOOKMARK_UPDATE_REQ>()->BookmarkInfos()[0].TargetObjID() != nullptr;
         }},
        {"what a new bookmark marks", true,
         [&] {
             // The empty id at the end still has to travel, as an id of zeros.
             SendHandle::SendGS_USER_BOOKMARK_CREATE_REQ(1, "here", 2, 3, {});
             return Asked<proto::GS_USER_BOOKMARK_CREATE_REQ>()->TargetObjID() != nullptr;
         }},
        {"the ids of players who are invited by name", false,
         [&] {
             SendHandle::SendChatRoomCreateJoinByUserName("Ann", "Bob");
             return bool(Asked<proto::GS_CHATROOM_CREATE_JOIN_REQ>()->InviteUserIDs());
         }},
        {"what is put on when equipment is only taken off", true,
         [&] {
             // The first id is what to put on, the second what to take off.
             SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ({}, id);
             return Asked<proto::GS_COMMANDER_INVEN_EQUIP_REQ>()->AttachEquip() != nullptr;
         }},
        {"the squads of a scout", true,
         [&] {
             // No squads are set here, so an empty list has to be written, not left out.
             SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.targetID = id, .kind = EnumFieldTaskKind::Scout});
             return bool(Asked<proto::GS_FIELD_TASK_CREATE_REQ>()->Squads());
         }},
    };
    for (const Case& c : cases) EXPECT_EQ(c.isThere(), c.travels) << c.name;
}

}  // namespace
}  // namespace game
