// What the game server answers about the map: what stands there, and where the player lives.
#include "core/Enums.h"
#include "net/Error.h"
#include "net/answer/GS_EXPLORE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_FIRST.h"
#include "net/answer/GS_ROLE.h"
#include "net/answer/GS_USER.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_FIRST.h"
#include "net/proto/GS_ROLE.h"
#include "net/proto/GS_USER.h"
#include "peer/OnRequest.h"
#include "peer/Player.h"
#include "peer/field/FieldMap.h"
#include "peer/field/FieldNews.h"
#include "peer/field/Lairs.h"
#include "peer/field/Reports.h"
#include "peer/field/Survey.h"
#include "peer/items/Boosts.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

Answers OnRequest::GS_FIELD_EYESIGHT_UPDATE_REQ(Player& me, const proto::GS_FIELD_EYESIGHT_UPDATE_REQ& asked) {
    IntroducePlayer(me);
    return {Make(See(me, asked))};
}

// The IDs come as plain numbers and are turned into ObjIDs in the order asked, for Describe to
// look up.
Answers OnRequest::GS_FIELD_OBJECT_DETAIL_REQ(Player& me, const proto::GS_FIELD_OBJECT_DETAIL_REQ& request) {
    const auto& asked = request.GameObjIDs();
    const std::vector<ObjID> places(asked.begin(), asked.end());
    return {Make(answer::GS_FIELD_OBJECT_DETAIL_ACK{.GameObjects = Describe(me, places)})};
}

// The client asks which other players gather at a place. None do.
Answers OnRequest::GS_FIELD_OBJECT_DATA_REQ(Player&, const proto::GS_FIELD_OBJECT_DATA_REQ&) {
    return {Make(answer::GS_FIELD_OBJECT_DATA_ACK{})};
}

// The position and FindType go back as they were asked; only the ID of what stands there is looked
// up.
Answers OnRequest::GS_FIELD_POS_SEARCH_REQ(Player& me, const proto::GS_FIELD_POS_SEARCH_REQ& asked) {
    return {Make(answer::GS_FIELD_POS_SEARCH_ACK{.TargetObjID = me.map->At(asked.PosX(), asked.PosY()),
                                                 .PosX = asked.PosX(),
                                                 .PosY = asked.PosY(),
                                                 .FindType = asked.FindType()})};
}

// The order matters: first look, then take a free search, and only then gold. A search that finds
// nothing is refused before it costs anything.
Answers OnRequest::GS_FIELD_SEARCH_REQ(Player& me, const proto::GS_FIELD_SEARCH_REQ& asked) {
    const auto found =
        me.map->Find(static_cast<EnumCategory>(asked.Category()), static_cast<std::uint64_t>(asked.Kind()));
    if (found.empty()) {
        return {Refusal(ePACKET_ID::GS_FIELD_SEARCH_ACK, static_cast<int>(proto::Error::E_FIELD_OBJECT_NOT_FOUND))};
    }
    // The survey counts in seconds, game time in milliseconds: 90'000 becomes 90.
    const bool isFree = me.survey->TakeSearch(GameTimeMS(me) / 1000);
    // Pay isn't called for a free search. If the player can't pay, there is no answer at all,
    // unlike the refusal above.
    if (!isFree && !Pay(me, {.gold = Survey::kPriceInGold})) return {};
    // The answer shows what the search used up: the searches left with the survey, or the supplies
    // after paying. The position is that of the player's base, not of what was found.
    return {Make(answer::GS_FIELD_SEARCH_ACK{.Layer = asked.Layer(),
                                             .PosX = me.map->Base().Pos_X,
                                             .PosY = me.map->Base().Pos_Y,
                                             .IsNewSearch = true,
                                             .SearchTarget = found,
                                             .Asset = isFree ? std::vector{me.survey->Searches()} : Supplies(me)})};
}

// The same lookup as in GS_FIELD_SEARCH_REQ, but it costs nothing, and finding nothing gives no
// answer instead of a refusal.
Answers OnRequest::GS_USER_FIND_FIELD_OBJECT_REQ(Player& me, const proto::GS_USER_FIND_FIELD_OBJECT_REQ& asked) {
    const auto found =
        me.map->Find(static_cast<EnumCategory>(asked.Category()), static_cast<std::uint64_t>(asked.KIND()));
    if (found.empty()) return {};
    return {Make(answer::GS_USER_FIND_FIELD_OBJECT_ACK{
        .PosX = me.map->Base().Pos_X, .PosY = me.map->Base().Pos_Y, .SearchTarget = found})};
}

// Gold comes first: if it can't be paid, no item is taken and the base stays where it is. A
// negative amount counts as 0, so -50 costs nothing and 120 costs 120.
Answers OnRequest::GS_FIELD_TASK_ISLE_MOVE_REQ(Player& me, const proto::GS_FIELD_TASK_ISLE_MOVE_REQ& asked) {
    if (!Pay(me, {.gold = std::max<std::int64_t>(asked.ConsumeGold(), 0)})) return {};
    for (const auto& van : asked.ConsumeItem()) {
        me.boosts->Take(static_cast<std::int64_t>(ObjID(van.ItemID()).KIND()));
    }
    // The base after the move goes into both messages, the answer and the news about the map, so
    // that they agree on where it stands.
    const auto base = me.map->Move(asked);
    return {Make(answer::GS_FIELD_TASK_ISLE_MOVE_ACK{
                .GameObject = base, .Asset = Supplies(me), .Item = me.boosts->Items()}),
            Make(answer::GS_FIELD_OBJECT_NFY{.ServerID = Server(me), .FieldObjects = {base}})};
}

// A new outpost costs the price of level 1. It is paid before Plan, so without enough iron nothing
// is planned. The news of the outposts is put before the answer that names the new one's ID.
Answers OnRequest::GS_FIELD_CREATE_OUTPOST_REQ(Player& me, const proto::GS_FIELD_CREATE_OUTPOST_REQ& asked) {
    if (!Pay(me, {.iron = FieldMap::PriceOfOutpost(1)})) return {};
    const auto planned = me.map->Plan(asked, GameTimeMS(me));
    return {TellOutposts(me), Changed(me, {.Assets = Supplies(me)}),
            Make(answer::GS_FIELD_CREATE_OUTPOST_ACK{.OutpostID = planned.GameObjID})};
}

// The list of outposts is made after Rename, so it carries the new name.
Answers OnRequest::GS_FIELD_OUTPOST_CHANGE_NAME_REQ(Player& me, const proto::GS_FIELD_OUTPOST_CHANGE_NAME_REQ& asked) {
    me.map->Rename(asked);
    return {Make(answer::GS_FIELD_OUTPOST_CHANGE_NAME_ACK{}), TellOutposts(me)};
}

Answers OnRequest::GS_FIELD_USER_OUTPOST_UPGRADE_REQ(Player& me,
                                                     const proto::GS_FIELD_USER_OUTPOST_UPGRADE_REQ& asked) {
    const ObjID outpost(proto::OrEmpty(asked.TargetID()).ObjectID());
    const int level = me.map->LevelOf(outpost);
    const std::int64_t price = FieldMap::PriceOfOutpost(level + 1);
    // Level 0 means that there is no such outpost, and would otherwise be priced like a new one;
    // price 0 means that it can't be raised further. Pay stands last, so that iron is taken only
    // if both checks pass. From level 2 the player pays the price of level 3.
    if (level == 0 || price == 0 || !Pay(me, {.iron = price})) return {};
    me.map->Raise(outpost);
    Answers answers{Make(answer::GS_FIELD_USER_OUTPOST_UPGRADE_ACK{.Asset = Supplies(me)}), TellOutposts(me)};
    // Raising an outpost also counts for missions; those that moved are told after the answer.
    TellMoved(answers, me.missions->Do(EnumMissionCategory::IsleOutPostUpgrade, 0));
    return answers;
}

// GiveUp comes before the squads are read, so that the answer shows where they are afterwards. If
// nothing was given up, there is no answer.
Answers OnRequest::GS_FIELD_OUTPOST_DESTROY_REQ(Player& me, const proto::GS_FIELD_OUTPOST_DESTROY_REQ& asked) {
    const auto gone = me.map->GiveUp(ObjID(asked.OutpostID()));
    if (!gone) return {};
    return {Make(answer::GS_FIELD_OUTPOST_DESTROY_ACK{}), TellGone(me, {*gone}),
            Changed(me, {.Squads = me.squads->All()})};  // those stationed there are home now
}

Answers OnRequest::GS_EXPLORE_MONSTER_CREATE_REQ(Player& me, const proto::GS_EXPLORE_MONSTER_CREATE_REQ& asked) {
    // The lairs that are there already are passed on, so that the ground for the new one is chosen
    // with them in view.
    const auto [x, y] = me.map->FreeGround(me.lairs->All());
    const auto found = me.lairs->Find(asked.KIND(), x, y);
    if (found.empty()) return {};
    return {Make(answer::GS_EXPLORE_MONSTER_CREATE_ACK{.Pawns = found})};
}

Answers OnRequest::GS_EXPLORE_MONSTER_DESTROY_REQ(Player& me, const proto::GS_EXPLORE_MONSTER_DESTROY_REQ& asked) {
    const ObjID lair(asked.ID());
    // If Leave reports that it did nothing, the client gets no answer.
    if (!me.lairs->Leave(lair)) return {};
    return {Make(answer::GS_EXPLORE_MONSTER_DESTROY_ACK{.ID = lair})};
}

// The survey changes its bookmarks and returns the finished answer itself, which is only packed
// here. Renaming and deleting work the same way.
Answers OnRequest::GS_USER_BOOKMARK_CREATE_REQ(Player& me, const proto::GS_USER_BOOKMARK_CREATE_REQ& asked) {
    return {Make(me.survey->Keep(asked))};
}

Answers OnRequest::GS_USER_BOOKMARK_MODIFY_REQ(Player& me, const proto::GS_USER_BOOKMARK_MODIFY_REQ& asked) {
    return {Make(me.survey->Rename(asked))};
}

Answers OnRequest::GS_USER_BOOKMARK_DELETE_REQ(Player& me, const proto::GS_USER_BOOKMARK_DELETE_REQ& asked) {
    return {Make(me.survey->Forget(asked))};
}

// Forget without a category isn't limited to one kind of report, unlike in the next method.
Answers OnRequest::GS_FIRST_CONTENTS_CLEAR_REQ(Player& me, const proto::GS_FIRST_CONTENTS_CLEAR_REQ&) {
    return {Make(answer::GS_FIRST_CONTENTS_CLEAR_ACK{.FirstContents = me.reports->Forget()})};
}

Answers OnRequest::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ(Player& me,
                                                      const proto::GS_FIRST_CONTENTS_REPORT_CLEAR_REQ& asked) {
    const std::int64_t read = asked.ContentID();
    // Only the category inside the ID is used, so which single report was read makes no
    // difference. The ID comes signed, and is cast because an ObjID is made from an unsigned
    // number.
    const EnumCategory category = ObjID(static_cast<std::uint64_t>(read)).Category();
    return {Make(answer::GS_FIRST_CONTENTS_REPORT_CLEAR_ACK{.FirstContents = me.reports->Forget(category)})};
}

// Nothing is kept about the guide; the client just gets its confirmation.
Answers OnRequest::GS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ(Player&, const proto::GS_FIRST_CONTENTS_GUIDE_COMPLETE_REQ&) {
    return {Make(answer::GS_FIRST_CONTENTS_GUIDE_COMPLETE_ACK{})};
}

// The titles don't depend on who asks, so the player isn't used.
Answers OnRequest::GS_ROLE_INFO_LIST_REQ(Player&, const proto::GS_ROLE_INFO_LIST_REQ&) {
    return {Make(answer::GS_ROLE_INFO_LIST_ACK{FieldMap::Titles()})};
}

}  // namespace peer
