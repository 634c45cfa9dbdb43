// Brings a message's lists into the model, in the order given; the kind of record says which container takes it.
//     Store(message.Asset(), message.Item(), message.Hero(), message.NewMark());
#pragma once

namespace game {
namespace proto {
template <class T>
class List;
struct INFO_ADVERTISE_REWARD;
struct INFO_ASSET;
struct INFO_ITEM;
struct INFO_NEWMARK;
struct INFO_PRIVATE_PAWN;
struct INFO_TIMEDTASK;
struct INFO_UNIT_STAT;
}  // namespace proto

void Store(const proto::List<proto::INFO_ADVERTISE_REWARD>& adverts);
void Store(const proto::List<proto::INFO_ASSET>& resources);
void Store(const proto::List<proto::INFO_ITEM>& items);
void Store(const proto::List<proto::INFO_NEWMARK>& marks);
void Store(const proto::List<proto::INFO_PRIVATE_PAWN>& pawns);
void Store(const proto::List<proto::INFO_TIMEDTASK>& tasks);
void Store(const proto::List<proto::INFO_UNIT_STAT>& stats);

template <class First, class... More>
requires(sizeof...(More) > 0) void Store(const First& first, const More&... more) {
    Store(first), (Store(more), ...);
}

}  // namespace game
