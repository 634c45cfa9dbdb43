/*
 * Plays the helpful side of a guild: works of other members that the player can speed up, works of
 * his own that they speed up, gifts both ways, shared research, and a count of chances that come
 * back with time. Meet comes first, for m_sent holds not just the gift to the player but also his
 * ID and the guild's, by which other methods tell him from the rest. Describe gathers works, gifts
 * and research for the guild's data. Works run on the game's clock in milliseconds, gifts are
 * dated in seconds.
 */
#include "peer/guild/GuildFriends.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/People.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// A work's ID is the user's ID times this, plus the number of the period: user 7 in period 12 has
// 7'000'012, and the division in Help gives 7 again. Period numbers must stay below it.
static constexpr std::int64_t kMost = 1'000'000;  // numbers for the works of each member
static constexpr int kMostHelpers = 5;

static answer::INFO_GUILD_MEMBER_WORKER Worker(const answer::INFO_USER& user, eBuildingKind building,
                                               std::int64_t gameMS) {
    // These works aren't stored but follow from the clock. The ID stays the same throughout a
    // period and changes with the next, when the member can be helped again.
    const std::int64_t hour = gameMS / GuildFriends::kWorkMS;
    return {.UserID = user.UserID,
            .Name = user.Name,
            .MaxCount = kMostHelpers,
            .TimedTask = {{.TaskUID = user.UserID * kMost + hour,
                           .GameObjID = ObjID(EnumCategory::Building, building, building),
                           .OwnerID = ObjID(EnumCategory::User, 0, std::int64_t{user.UserID}),
                           .BeginTime = hour * GuildFriends::kWorkMS,
                           .EndTime = (hour + 1) * GuildFriends::kWorkMS,
                           .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Upgrade),
                           .LV = user.CastleLV}}};
}
void GuildFriends::Meet(const ObjID& guild, std::int64_t userID, std::int64_t seconds) {
    *this = {};
    m_sent = {.SupportID = ObjID(EnumCategory::Guild, 0, 1),
              .GuildID = static_cast<std::int64_t>(guild.DatabaseID()),
              .ReceiverID = userID};
    const auto others = MembersOf(static_cast<int>(guild.DatabaseID()));
    // Without others there is no gift; the empty Assets tell that to Describe and Take.
    if (others.empty()) return;
    m_sent.SenderID = others[0].id;
    m_sent.SenderName = others[0].name;
    m_sent.SupportType = static_cast<int>(EnumGuildSupportAssetType::Support_Personal);
    m_sent.Date = m_sent.DateUTC = seconds;
    m_sent.Assets = {ObjID(EnumCategory::Resource, EnumResourcePoint::Food, kFood)};
}
void GuildFriends::Describe(answer::INFO_GUILD& guild, const Members& members, std::int64_t gameMS,
                            bool isAtWar) const {
    guild.Research = Research(isAtWar);
    guild.MemberWorkers = ToHelp(members, gameMS);
    for (const auto& [id, work] : m_asked) guild.MemberWorkers.push_back(work.told);
    guild.SupportAsset = m_ofPlayer;
    // Stays in the list once taken, then with its RewardFlag set.
    if (!m_sent.Assets.empty()) guild.SupportAsset.push_back(m_sent);
}
std::vector<GuildFriends::Work> GuildFriends::ToHelp(const Members& members, std::int64_t gameMS) const {
    constexpr eBuildingKind kWork[] = {eBuildingKind::BARRACK, eBuildingKind::DEPOT};
    std::vector<Work> works;
    std::size_t count = 0;
    for (const auto& member : members) {
        const answer::INFO_USER& user = *member.UserInfo.Get();
        if (user.UserID == m_sent.ReceiverID || count == std::size(kWork)) continue;
        // count moves on even if the player has already helped here. Otherwise this building would
        // pass to the next member, and a third one would suddenly have a work.
        const auto worker = Worker(user, kWork[count++], gameMS);
        if (!m_helped.contains(worker.TimedTask[0].TaskUID)) works.push_back(worker);
    }
    return works;
}
int GuildFriends::Help(std::span<const std::int64_t> works, const Members& members) {
    return static_cast<int>(std::ranges::count_if(works, [&](std::int64_t work) {
        const bool isOfFriend = std::ranges::any_of(members, [&](const auto& member) {
            const std::int64_t userID = member.UserInfo.Get()->UserID;
            return userID != m_sent.ReceiverID && userID == work / kMost;
        });
        // The insertion fails for a work that was helped before or stands twice in the request, so
        // only new help counts. Works of strangers aren't noted.
        return isOfFriend && m_helped.insert(work).second;
    }));
}

std::vector<std::int64_t> GuildFriends::Asked() const {
    std::vector<std::int64_t> works;
    for (const auto& [id, work] : m_asked) works.push_back(id);
    return works;
}
void GuildFriends::OwnWork::Tell(const answer::INFO_TIMEDTASK& work) {
    told.TimedTask = {work};
    // Tells the player's work from those of other members.
    told.TimedTask[0].OwnerID = ObjID(EnumCategory::User, 0, std::int64_t{told.UserID});
}
const GuildFriends::Work& GuildFriends::Ask(const answer::INFO_TIMEDTASK& work, const answer::INFO_USER& me,
                                            std::int64_t gameMS) {
    OwnWork& own = m_asked[work.TaskUID];
    // Asking again for the same work starts over, with no helpers. UserID must be in place before
    // Tell, which makes the owner's ID from it.
    own = {.told = {.UserID = me.UserID, .Name = me.Name, .Image = me.HeroModelID, .MaxCount = kMostHelpers},
           .asked = gameMS};
    own.Tell(work);
    return own.told;
}
std::vector<GuildFriends::Work> GuildFriends::Rename(std::string_view name) {
    std::vector<Work> works;
    for (auto& [id, work] : m_asked) {
        work.told.Name = name;
        works.push_back(work.told);
    }
    return works;
}
std::optional<std::int64_t> GuildFriends::NextHelper(std::int64_t work, std::span<const std::int64_t> there,
                                                     std::int64_t gameMS) const {
    constexpr std::int64_t kEach = 10'000;
    const OwnWork& own = m_asked.at(work);
    const auto count = std::ssize(own.helpers);
    // Helpers come one by one: the first 10 seconds after the player asked, the second after 20,
    // the fifth and last after 50.
    if (count == kMostHelpers || gameMS < own.asked + (count + 1) * kEach) return std::nullopt;
    const auto next =
        std::ranges::find_if(there, [&](std::int64_t member) { return std::ranges::count(own.helpers, member) == 0; });
    return next == there.end() ? std::nullopt : std::optional(*next);
}
const GuildFriends::Work& GuildFriends::Help(answer::INFO_TIMEDTASK& work, std::int64_t helper, std::int64_t gameMS) {
    constexpr std::int64_t kSaved = 60'000;
    OwnWork& own = m_asked.at(work.TaskUID);
    own.helpers.push_back(helper);
    std::string helpers;
    for (const std::int64_t each : own.helpers) helpers += (helpers.empty() ? "" : ",") + std::to_string(each);
    work.HelpAccelAmount = work.HelpAccelAmount + kSaved;
    // Not earlier than now: at 100'000, an end at 130'000 becomes 100'000 and not 70'000.
    // HelpAccelAmount still grows by the whole minute.
    work.EndTime = std::max<std::int64_t>(work.EndTime - kSaved, gameMS);
    work.Properties = R"({"HelperID":[)" + helpers + "]}";
    own.Tell(work);
    return own.told;
}

std::optional<answer::INFO_GUILD_SUPPORT_ASSET> GuildFriends::Take() {
    if (m_sent.RewardFlag > 0 || m_sent.Assets.empty()) return std::nullopt;
    m_sent.RewardFlag = 1;
    return m_sent;
}
const answer::INFO_GUILD_SUPPORT_ASSET& GuildFriends::Send(const proto::GS_GUILD_SUPPORT_ASSET_REQ& asked,
                                                           std::int64_t seconds) {
    // Number 1 is the gift that Meet made, so the player's own start at 2. He is the receiver
    // there and thus the sender here.
    answer::INFO_GUILD_SUPPORT_ASSET gift{.SupportID = ObjID(EnumCategory::Guild, 0, 2 + m_ofPlayer.size()),
                                          .GuildID = m_sent.GuildID,
                                          .ReceiverID = asked.ReceiverID().empty() ? 0 : asked.ReceiverID()[0],
                                          .SenderID = m_sent.ReceiverID,
                                          .SupportType = asked.SupportType(),
                                          .Date = seconds,
                                          .DateUTC = seconds};
    for (const ObjID asset : asked.SupportAsset()) {
        gift.Assets.push_back(asset);
        m_given += asset.Value1();
    }
    return m_ofPlayer.emplace_back(std::move(gift));
}

answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK GuildFriends::Depots(const Members& members) const {
    answer::GS_GUILD_MEMBER_DEPOT_INFO_ACK depots{.GuildID = m_sent.GuildID};
    for (const auto& member : members) {  // each depot is as high as its owner's headquarters
        const answer::INFO_USER& user = *member.UserInfo.Get();
        if (user.UserID == m_sent.ReceiverID) continue;  // the player knows his own
        depots.MemberDepotInfo.push_back(
            {.UserID = ObjID(EnumCategory::User, 0, std::int64_t{user.UserID}), .DepotLv = int{user.CastleLV}});
    }
    return depots;
}
answer::INFO_GUILD_RESEARCH GuildFriends::Research(bool isAtWar) const {
    answer::INFO_GUILD_RESEARCH research;
    for (const auto& [kind, level] : m_levels) {
        research.Research.push_back({.KIND = static_cast<int>(kind), .LV = static_cast<int>(level)});
    }
    for (const auto& [place, kind] : m_open) {
        // What is open depends on the server, while levels and given food are shared by both.
        if (place.first != isAtWar) continue;
        const auto level = m_levels.find(kind);
        const auto given = m_gifts.find(kind);
        research.OpenedResearch.push_back({.Type = static_cast<int>(place.second),
                                           .KIND = static_cast<int>(kind),
                                           .LV = static_cast<int>(level == m_levels.end() ? 1 : level->second + 1)});
        research.Contribution.push_back({.LabKIND = kind,
                                         .KIND = static_cast<std::int64_t>(EnumResourcePoint::Food),
                                         .Value = given == m_gifts.end() ? 0 : given->second});
    }
    return research;
}
const SampleRow* GuildFriends::Next(std::int64_t research) const {
    // Looks for the level to reach next: 1 for a research not known yet, 4 for one at 3. Null,
    // when the table has no such level, makes Begin and Give return false.
    const auto known = m_levels.find(research);
    return SampleRowOf("COMMON_GUILD_RESEARCH_INFO", "[TABLE]",
                       {{"KIND", research}, {"LV", known == m_levels.end() ? 1 : known->second + 1}});
}
bool GuildFriends::Begin(const proto::GS_GUILD_RESEARCH_OPEN_REQ& asked, bool isAtWar) {
    const auto row = Next(asked.Kind());
    const auto isKnown = [&](const ObjID& other) {
        const auto known = m_levels.find(static_cast<std::int64_t>(other.KIND()));
        return known != m_levels.end() && known->second >= other.Value1();
    };
    if (!row || !std::ranges::all_of(row->Things("Requirements"), isKnown)) return false;
    // Each server has one open research per type, so this replaces the one before. Food already
    // given to that one stays in m_gifts.
    m_open[{isAtWar, row->Number("Type")}] = asked.Kind();
    return true;
}
bool GuildFriends::Give(std::int64_t research, std::int64_t food, bool isAtWar) {
    const auto row = Next(research);
    const auto open = row ? m_open.find({isAtWar, row->Number("Type")}) : m_open.end();
    if (open == m_open.end() || open->second != research) return false;
    // Food beyond the price is dropped: with 900 of 1000 given, another 200 raises the level, and
    // the next one starts at 0 once Begin has opened it.
    if ((m_gifts[research] += food) >= row->Value("Consumptions", "Resource.1")) {
        ++m_levels[research];
        m_gifts.erase(research);
        std::erase_if(m_open, [&](const auto& other) { return other.second == research; });  // on both servers
    }
    return true;
}

static constexpr std::int64_t kMostChances = 20;
std::int64_t GuildFriends::Chances::Left(std::int64_t now) const {
    // One chance comes back after each full m_wait since m_since. With 5 used and two and a half
    // waits gone, 5 - 2 = 3 still count as used and 17 are left. The max keeps a long pause from
    // giving more than 20.
    return kMostChances - std::max<std::int64_t>(0, m_used - (now - m_since) / m_wait);
}
void GuildFriends::Chances::Take(std::int64_t now) {
    // Must be counted before m_since changes. Whether a chance is left isn't checked here, so the
    // caller asks Left first.
    const std::int64_t used = kMostChances - Left(now);
    // Moves m_since to the latest return, so that the wait under way isn't lost: from 100, with a
    // wait of 30, it becomes 160 at 170, and the next chance still comes at 190. With no chance
    // used, the wait starts now.
    m_since = used == 0 ? now : now - (now - m_since) % m_wait;
    m_used = used + 1;
}
std::string GuildFriends::Chances::Tell(std::int64_t now) const {
    // This is the end of the last full wait, so it lies in the past or is now; the next chance
    // comes one m_wait later.
    const std::int64_t lastBack = now - (now - m_since) % m_wait;
    return R"({"Count":)" + std::to_string(Left(now)) + R"(,"EndTime":)" + std::to_string(lastBack) + "}";
}

}  // namespace peer
