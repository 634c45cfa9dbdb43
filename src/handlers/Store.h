// Brings a message's lists into the model, in the order given; the kind of record says which container takes it.
//     Store(message.Asset(), message.Item(), message.Hero(), message.NewMark());
#pragma once

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_ACHIEVEMENT;
struct INFO_ADVERTISE_REWARD;
struct INFO_ASSET;
struct INFO_AtkPlunder;
struct INFO_BUILDING;
struct INFO_CUSTOMIZING;
struct INFO_DISTRICT;
struct INFO_FIRST_CONTENT;
struct INFO_HERO;
struct INFO_ITEM;
struct INFO_LAB;
struct INFO_MAIL;
struct INFO_MISSION;
struct INFO_MISSION_SCHEDULE;
struct INFO_NEWMARK;
struct INFO_PRIVATE_PAWN;
struct INFO_SCHEDULE;
struct INFO_SPECIAL_EVENT_SCHEDULE;
struct INFO_SQUAD;
struct INFO_TIMEDTASK;
struct INFO_TRIGGEREVENT;
struct INFO_TUTORIAL;
struct INFO_UNIT;
struct INFO_UNIT_STAT;
struct INFO_WORLD_MISSION;
struct INFO_WORLD_MISSION_HISTORY;
}  // namespace proto

void Store(const proto::List<proto::INFO_ACHIEVEMENT>& achievements);
void Store(const proto::List<proto::INFO_ADVERTISE_REWARD>& adverts);
void Store(const proto::List<proto::INFO_ASSET>& resources);
void Store(const proto::List<proto::INFO_AtkPlunder>& prisoners);
void Store(const proto::List<proto::INFO_BUILDING>& buildings);
void Store(const proto::List<proto::INFO_CUSTOMIZING>& looks);
void Store(const proto::List<proto::INFO_DISTRICT>& districts);
void Store(const proto::List<proto::INFO_FIRST_CONTENT>& contents);
void Store(const proto::List<proto::INFO_HERO>& heroes);
void Store(const proto::List<proto::INFO_ITEM>& items);
void Store(const proto::List<proto::INFO_LAB>& researches);
void Store(const proto::List<proto::INFO_MAIL>& mails);
void Store(const proto::List<proto::INFO_MISSION>& missions);
void Store(const proto::List<proto::INFO_MISSION_SCHEDULE>& schedules);
void Store(const proto::List<proto::INFO_NEWMARK>& marks);
void Store(const proto::List<proto::INFO_PRIVATE_PAWN>& pawns);
void Store(const proto::List<proto::INFO_SCHEDULE>& schedules);
void Store(const proto::List<proto::INFO_SPECIAL_EVENT_SCHEDULE>& events);
void Store(const proto::List<proto::INFO_SQUAD>& squads);
void Store(const proto::List<proto::INFO_TIMEDTASK>& tasks);
void Store(const proto::List<proto::INFO_TRIGGEREVENT>& triggers);
void Store(const proto::List<proto::INFO_TUTORIAL>& tutorials);
void Store(const proto::List<proto::INFO_UNIT>& units);
void Store(const proto::List<proto::INFO_UNIT_STAT>& stats);
void Store(const proto::List<proto::INFO_WORLD_MISSION>& missions);
void Store(const proto::List<proto::INFO_WORLD_MISSION_HISTORY>& missions);

// Work that the player paid to have done at once (`rightNow`) arrives as a task that has just been sped up to its end.
void StoreTasks(const proto::List<proto::INFO_TIMEDTASK>& tasks, bool rightNow);

template <class First, class... More>
requires(sizeof...(More) > 0) void Store(const First& first, const More&... more) {
    Store(first), (Store(more), ...);
}

}  // namespace game
