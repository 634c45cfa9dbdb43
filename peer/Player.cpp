/*
 * Puts a player together from his parts and describes him to the client and to others. The
 * constructor hands some parts to others that work with them. The functions after it gather values
 * from several parts into one message, such as a user's description, his entry on the field map or
 * a notice of changed assets. They read the parts anew at each call, so a result tells the state
 * of that moment.
 */
#include "peer/Player.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_GUILD.h"
#include "net/answer/INFO_USER.h"
#include "peer/Clock.h"
#include "peer/Diary.h"
#include "peer/People.h"
#include "peer/Told.h"
#include "peer/base/Arsenal.h"
#include "peer/base/Builder.h"
#include "peer/base/Buildings.h"
#include "peer/base/Grounds.h"
#include "peer/base/Laboratory.h"
#include "peer/base/Plots.h"
#include "peer/base/PrisonCamp.h"
#include "peer/base/SecretService.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Arena.h"
#include "peer/battles/Campaign.h"
#include "peer/battles/ForgottenLab.h"
#include "peer/chat/ChatRooms.h"
#include "peer/events/Adverts.h"
#include "peer/events/Attendance.h"
#include "peer/events/Challenges.h"
#include "peer/events/FirstWeek.h"
#include "peer/events/GreatWar.h"
#include "peer/events/HotHour.h"
#include "peer/events/LevelRewards.h"
#include "peer/events/SeasonHall.h"
#include "peer/field/Allies.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Fights.h"
#include "peer/field/Lairs.h"
#include "peer/field/Neighbours.h"
#include "peer/field/Reports.h"
#include "peer/field/Revenge.h"
#include "peer/field/Siege.h"
#include "peer/field/Survey.h"
#include "peer/field/Trips.h"
#include "peer/guild/GuildBoard.h"
#include "peer/guild/GuildFair.h"
#include "peer/guild/GuildFriends.h"
#include "peer/guild/GuildHall.h"
#include "peer/guild/GuildMarket.h"
#include "peer/guild/GuildYard.h"
#include "peer/guild/LeftGuilds.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/heroes/Infirmary.h"
#include "peer/items/Boosts.h"
#include "peer/items/Inventory.h"
#include "peer/items/Purse.h"
#include "peer/mail/Mailbox.h"
#include "peer/missions/Chronicle.h"
#include "peer/missions/MissionBook.h"
#include "peer/missions/StoryTeller.h"
#include "peer/missions/Tutorials.h"
#include "peer/player/Accounts.h"
#include "peer/player/Career.h"
#include "peer/player/Profile.h"
#include "peer/player/Strength.h"
#include "peer/player/Tactics.h"
#include "peer/shop/MarketHall.h"
#include "peer/troops/Barrack.h"
#include "peer/troops/Squads.h"
#include "peer/troops/Veterans.h"

namespace peer {

using namespace game;

// Members are constructed in the order of Player.h, not of this list. There account comes before
// id, and squads and siege come before map, fights, trips and allies, in this order, as each takes
// some of those before it. Moving a declaration could hand a part one that doesn't exist yet. The
// functions for chat capture this, so the player must keep his address; that he can't be copied
// helps to ensure it.
Player::Player(GameWorld& world, const Account& account)
    : world(world),
      account(account),
      squads(id),
      boosts(ObjID(EnumCategory::User, 0, id)),
      chat(
          id, [this](std::int64_t userID) { return Know(*this, userID); }, [this] { return QuarrelNow(*this); },
          [this] { return Server(*this); }),
      map(id, *siege, *squads),
      fights(*siege, *squads),
      trips(*map, *siege, *fights, *squads),
      allies(*map, *trips, *squads) {}

// startTime is in seconds, the result in milliseconds since then: with a start at 1'000 and a
// clock at 1'005'000, it is 5'000.
std::int64_t GameTimeMS(const Player& me) {
    return NowMS() - me.world.startTime * 1000;
}
// Asks the world's accounts instead of the player's own account, which is a constant copy from his
// construction.
int Server(const Player& me) {
    return me.world.accounts.Server(me.id);
}
// The player's own name comes from his profile, that of others from the diary. While the profile
// has none, he goes by his first name, such as Player7.
std::string Name(Player& me, std::int64_t userID) {
    if (userID != me.id) return NameOf(userID, me.world.diary);
    return me.profile->name.empty() ? FirstNameOf(userID) : me.profile->name;
}

// A short description, without level, power or guild. Know is the one that gathers those.
answer::INFO_USER Self(Player& me) {
    answer::INFO_USER self{.UserID = me.id,
                           .Name = Name(me, me.id),
                           .PresentConditionState = me.profile->statusBoard,
                           .CommanderRank = me.career->Rank()};
    self.UseCustomPortrait = me.profile->usesPicture;
    return self;
}

// Starts from the fixed cast if the id is in it, otherwise from the id and a name alone. The
// player isn't in the cast, so his own parts fill in the rest. For anybody else outside it, level
// and power keep their defaults.
answer::INFO_USER Know(Player& me, std::int64_t userID) {
    const Person* const other = FindPerson(userID);
    answer::INFO_USER user = other ? other->Tell() : answer::INFO_USER{.UserID = userID, .Name = Name(me, userID)};
    if (userID == me.id) {
        user.HeroModelID = me.profile->model;
        user.ImageID = me.profile->picture;
        user.UseCustomPortrait = me.profile->usesPicture;
        user.LV = me.career->Level();
        user.CastleLV = CastleLevel(me);
        user.BattlePower = PowerNow(me).All();
        user.CommanderRank = me.career->Rank();
    }
    // Applies to everybody, not just the player. Whoever is in no guild keeps the defaults of
    // these three fields.
    if (const auto member = me.guilds->Of(userID)) {
        user.GuildID = member->guild.GuildID;
        user.GuildName = member->guild.Name;
        user.GuildNick = member->guild.NickName;
    }
    return user;
}

// The values are read once, during the call. After a change of name, level, power, guild or truce,
// it takes another call to bring the map up to date.
void IntroducePlayer(Player& me) {
    answer::INFO_FIELD_TASK_DESC_OBJECT_CLIENT player{.Name = Name(me, me.id),
                                                      .ObjectName = Name(me, me.id),
                                                      .Level = CastleLevel(me),
                                                      .ObjectLevel = CastleLevel(me),
                                                      .BattlePower = PowerNow(me).All(),
                                                      .HomeServer = Server(me)};
    const answer::INFO_GUILD_BASE guild = me.guilds->Badge();
    player.GuildID = guild.GuildID;
    player.GuildNick = guild.NickName;
    player.GuildMark = guild.Mark;
    me.map->Introduce(player);
    me.map->Protect(me.boosts->HasTruce(GameTimeMS(me)));
    // The list stays empty if the player is in no guild. It has to outlive the call of Befriend,
    // because ally points into it.
    const auto members = me.guilds->HasPlayer() ? me.guilds->Members() : std::vector<answer::INFO_GUILD_MEMBER>();
    // The first member other than the player himself becomes the ally; 0 says that there is none.
    const auto ally =
        std::ranges::find_if(members, [&](const auto& member) { return member.UserInfo.Get()->UserID != me.id; });
    me.allies->Befriend(ally == members.end() ? 0 : std::int64_t{ally->UserInfo.Get()->UserID});
}

// Overwrites these three fields in its own copy of the notice, so callers only fill in what else
// has changed.
Answer Changed(Player& me, answer::GS_BASE_ASSET_UPDATE_NFY notice) {
    notice.LV = me.career->Level();
    notice.Rank = me.career->Rank();
    notice.RankRewardTime = static_cast<std::uint64_t>(me.career->salaryTime);
    return Make(notice);
}
}  // namespace peer
