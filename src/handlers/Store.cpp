/*
 * Puts the lists of records from server messages into the containers of the model. The record type
 * selects an overload, so a handler never names the container for these lists. The variadic
 * template in Store.h calls the overloads one after another, and its comma fold keeps them from
 * left to right. Nothing here clears a container first, so a message may carry only what has
 * changed. Items, which go to two containers, and StoreTasks, which can also stamp tasks as sped
 * up, don't follow the pattern of one list for one container.
 */
#include "handlers/Store.h"

#include "model/User.h"
#include "model/base/AchievementContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/LabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/SpecialEventScheduleContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/heroes/CustomizingContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/TriggerEventContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/missions/WorldMissionContainer.h"
#include "model/missions/WorldMissionHistoryContainer.h"
#include "model/player/AdHistoryContainer.h"
#include "model/player/NewMarkContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitStatContainer.h"
#include "net/proto/INFO_ACHIEVEMENT.h"
#include "net/proto/INFO_ADVERTISE.h"
#include "net/proto/INFO_ASSET.h"
#include "net/proto/INFO_AtkPlunder.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/proto/INFO_CUSTOMIZING.h"
#include "net/proto/INFO_DISTRICT.h"
#include "net/proto/INFO_FIRST.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_ITEM.h"
#include "net/proto/INFO_LAB.h"
#include "net/proto/INFO_MAIL.h"
#include "net/proto/INFO_MISSION.h"
#include "net/proto/INFO_NEWMARK.h"
#include "net/proto/INFO_PRIVATE.h"
#include "net/proto/INFO_SCHEDULE.h"
#include "net/proto/INFO_SPECIAL.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_TIMEDTASK.h"
#include "net/proto/INFO_TRIGGEREVENT.h"
#include "net/proto/INFO_TUTORIAL.h"
#include "net/proto/INFO_UNIT.h"
#include "net/proto/INFO_WORLD.h"

namespace game {

// The container is pasted in as an expression, so User is asked for it at each call and not once
// at the start. Handlers see only the declarations in Store.h, so a new kind of record needs its
// line there too.
#define STORE(record, container)                            \
    void Store(const proto::List<proto::record>& records) { \
        container.Upsert(records);                          \
    }
// Each record may stand here only once, since a second line would define the same function again.
// INFO_ITEM has its own function below. Mind the similar names: INFO_MISSION_SCHEDULE goes to
// MissionScheduleContainer, but INFO_SCHEDULE to MissionUserScheduleContainer.
STORE(INFO_ADVERTISE_REWARD, User::AdHistoryContainer())
STORE(INFO_ACHIEVEMENT, User::AchievementContainer())
STORE(INFO_ASSET, User::ResourcePointContainer())
STORE(INFO_AtkPlunder, User::PlunderContainer())
STORE(INFO_BUILDING, User::BuildingContainer())
STORE(INFO_CUSTOMIZING, User::CustomizingContainer())
STORE(INFO_DISTRICT, User::DistrictContainer())
STORE(INFO_FIRST_CONTENT, User::FirstContentsContainer())
STORE(INFO_HERO, User::HeroContainer())
STORE(INFO_LAB, User::LabContainer())
STORE(INFO_MAIL, User::MailContainer())
STORE(INFO_MISSION, User::MissionContainer())
STORE(INFO_MISSION_SCHEDULE, User::MissionScheduleContainer())
STORE(INFO_NEWMARK, User::NewMarkContainer())
STORE(INFO_PRIVATE_PAWN, User::PrivatePawnContainer())
STORE(INFO_SCHEDULE, User::MissionUserScheduleContainer())
STORE(INFO_SPECIAL_EVENT_SCHEDULE, User::SpecialEventScheduleContainer())
STORE(INFO_SQUAD, User::SquadContainer())
STORE(INFO_TIMEDTASK, User::UserTimedTaskManager())
STORE(INFO_UNIT, User::UnitContainer())
STORE(INFO_TRIGGEREVENT, User::TriggerEventContainer())
STORE(INFO_TUTORIAL, User::TutorialContainer())
STORE(INFO_UNIT_STAT, User::UnitStatContainer())
STORE(INFO_WORLD_MISSION, User::WorldMissionContainer())
STORE(INFO_WORLD_MISSION_HISTORY, User::WorldMissionHistoryContainer())

// Each of the two containers takes only its own kind of items.
void Store(const proto::List<proto::INFO_ITEM>& items) {
    // Both containers get the full list, so callers needn't split it.
    User::InventoryContainer().Upsert(items);
    User::EquipInventoryContainer().Upsert(items);
}

void StoreTasks(const proto::List<proto::INFO_TIMEDTASK>& tasks, bool rightNow) {
    // The callback runs at more than one step of the upsert. At PostUpserted the record is in the
    // task, so EndTime is the new one: a task that ends at 12:00 gets 12:00 as its stamp. Without
    // rightNow the tasks are stored just as Store does it.
    User::UserTimedTaskManager().Upsert(tasks, [&](auto step, auto, const Ptr<UserTimedTaskObj>& task) {
        if (rightNow && step == eObjContainerProcess::PostUpserted) task->SetAccelTimeStamp(task->EndTime);
    });
}

}  // namespace game
