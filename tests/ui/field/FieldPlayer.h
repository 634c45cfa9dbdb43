// Player 7 on the field map, with a base at 100, 100.
#pragma once
#include "core/time/GameTimer.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "ui/GameFixture.h"

namespace game {

// Gives the field tests a player and ways to put objects and marches around him. Records are
// written to bytes and read back in the form that packets have, so the containers get them as they
// would from the server. The containers are static and outlive a test, which is why the
// constructor empties them before it puts the base in. Stand, Outpost and March can be called at
// any time after that.
struct FieldPlayer : GameFixture {
    const ObjID base{EnumCategory::IsleUser, 0, 7};

    FieldPlayer() {
        Field::FieldTaskContainer().Clear();
        Field::FieldObjectContainer().Clear();
        User::Instance().IsleObjID = base;
        User::Instance().PosX = User::Instance().PosY = 100;
        Stand({.GameObjID = base,
               .OwnerID = Player(7),
               .Pos_X = 100,
               .Pos_Y = 100,
               .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_USER{.Name = "Kim", .LV = 9}});
    }
    // A record goes in under its own id, so a second call with the same id updates the object.
    static void Stand(const answer::INFO_GAMEOBJECT& object) {
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(ToBytes(object)));
    }
    ObjID Outpost(int number, int x, EnumOutpostStatus status = EnumOutpostStatus::Active) const {
        // The id comes from the number, as 101 for outpost 1, so two outposts in one test need
        // different numbers.
        const ObjID id(EnumCategory::IsleOutpost, 1, 100 + number);
        Stand({.GameObjID = id,
               .OwnerID = Player(7),
               .Pos_X = x,
               .Pos_Y = 100,
               .Description = answer::INFO_GAMEOBJECT_DESC_ISLE_OUTPOST{.Name = "O" + std::to_string(number),
                                                                        .LV = 1,
                                                                        .Status = static_cast<int>(status),
                                                                        .HP = 30,
                                                                        .HPMAX = 60,
                                                                        .Number = number}});
        return id;
    }
    // With nothing set, this is a march of player 7 on its way, with a minute left. Its start and
    // target are empty ids, so a test names those that matter to it.
    struct Sent {
        int number = 1;
        EnumFieldTaskKind kind = EnumFieldTaskKind::Move;
        EnumFieldTaskState state = EnumFieldTaskState::GoToTarget;
        int owner = 7;
        ObjID from = {}, to = {};
        int secondsLeft = 60;
    };
    static ObjID March(const Sent& sent) {
        // Kind and number make up the id. Two marches of one kind need different numbers, or the
        // second takes the place of the first.
        const ObjID id(EnumCategory::FieldTask, sent.kind, sent.number);
        // Read once, so that both ends of the march refer to the same moment. The times are in
        // milliseconds: by default it began 60,000 ago and ends in 60 * 1000, so it is halfway.
        const std::int64_t now = GameTimer::Now().count();
        const answer::INFO_FIELD_TASK record{.GameObjID = id,
                                             .OwnerID = Player(sent.owner),
                                             .State = static_cast<int>(sent.state),
                                             .AttackerID = sent.from,
                                             .DefenderID = sent.to,
                                             .BeginTime = now - 60'000,
                                             .EndTime = now + sent.secondsLeft * 1000,
                                             .Path = answer::INFO_PATH{},
                                             .PosBegin = answer::INFO_POINT{.X = 10, .Y = 20},
                                             .PosTarget = answer::INFO_POINT{.X = 30, .Y = 40}};
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(ToBytes(record)));
        return id;
    }
};

}  // namespace game
