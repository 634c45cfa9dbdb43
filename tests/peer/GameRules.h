// Tests the rules of the small game server without a client, so that hours and days pass at once.
//     Wait(24 * 60 * 60);
//     EXPECT_TRUE(IsTold(ePACKET_ID::GS_SCHEDULE_UPDATE_NFY));
#pragma once
#include <map>

#include "app/Visitor.h"
#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/GS_MAIL.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/request/GS_BASE.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_MAIL.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"

namespace game {

// Joins a googletest fixture with a Visitor, so that a test acts as a player by sending requests.
// Does sends one and gives the answers, or nothing if it is refused; Wait moves the time, and a
// ping fetches the news. The helpers either give orders, such as Sends, or read the state, such as
// Assets, which goes through Data and unpacks a fresh load each time. Find and FindNews pick a
// building out of such data or out of notices. What Open returns is a plain pointer, so keep the
// bytes in a variable while it is read.
struct GameRules : testing::Test, Visitor {
    // The fixed start makes times of day predictable: 1'700'000'000 is 80'000 seconds into a UTC
    // day, so midnight is 6'400 seconds away.
    GameRules() : Visitor(1'700'000'000) {}

    void JoinGuild() { EXPECT_TRUE(Does(request::GS_GUILD_JOIN_REQ{.GuildID = ObjID(EnumCategory::Guild, 0, 1)})); }
    // Pings after each wait and not only at the end, so LookIn(3) gives the server three chances
    // within 30 seconds. With 0 nothing happens, not even a ping.
    void LookIn(int times) {  // every ten seconds
        for (; times > 0; --times) Wait(10), Does(request::GS_USER_PING_REQ{});
    }
    // Sends a ping of its own and looks only at its answers. News that an earlier ping has fetched
    // isn't found here, so a second call can show that something is told once.
    bool IsTold(ePACKET_ID notice) {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        return std::ranges::count(*answers, notice, &peer::Answer::protocol) > 0;
    }
    // Goes to the base of player 1. An attack takes the first squad with it, any other kind goes
    // without squads. True means that the order was accepted, not that anybody has arrived.
    bool Marches(EnumFieldTaskKind kind, EnumFieldTaskRally rally = EnumFieldTaskRally::Single) {
        const bool isFight = kind == EnumFieldTaskKind::Move;
        return Does(request::GS_FIELD_TASK_CREATE_REQ{
                        .TargetObjID = ObjID(EnumCategory::IsleUser, 1, 1),
                        .Type = static_cast<int>(kind),
                        .RallyType = static_cast<int>(rally),
                        .Squads = isFight ? std::vector{ObjID(EnumCategory::Squad, 0, 1)} : std::vector<ObjID>(),
                        .RallyWaitTime = 1})
            .has_value();
    }
    // Gives an empty list also when the request is refused. It asks for ten letters, so tests that
    // count one more letter need fewer than ten before it.
    std::vector<EnumMail> Mails(EnumMailCategory category) {
        std::vector<EnumMail> types;
        const auto answers = Does(request::GS_MAIL_INFO_REQ{.Category = static_cast<int>(category), .MailCount = 10});
        if (!answers) return types;
        const auto* const page = Open<proto::GS_MAIL_INFO_ACK>(answers->front().message);
        for (const auto& mail : page->Mail()) types.push_back(static_cast<EnumMail>(mail.Type()));
        return types;
    }
    // Unlike Marches, it takes any target and sends a squad for every kind of task.
    bool Sends(EnumFieldTaskKind kind, const ObjID& target,
               EnumFieldTaskRally rally = EnumFieldTaskRally::Single) {  // sends the first squad
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = target,
                                                      .Type = static_cast<int>(kind),
                                                      .RallyType = static_cast<int>(rally),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, 1)},
                                                      .RallyWaitTime = 1})
            .has_value();
    }
    // The host is the place where the squad is stationed: his base, or an outpost that it
    // supports.
    ObjID HostOfTheFirst() {
        const auto answers = Does(request::GS_SQUAD_DEFENCE_REQ{});
        return ObjID(Open<proto::GS_SQUAD_DEFENCE_ACK>(answers->front().message)->Squads()[0].HostID());
    }
    // Skips updates that name no squads; the first one that does decides.
    static ObjID HostToldIn(const std::vector<peer::Answer>& answers) {  // of the first squad; empty: not told
        for (const peer::Answer& each : answers) {
            if (each.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
            const auto& squads = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(each.message)->Squads();
            if (!squads.empty()) return ObjID(squads[0].HostID());
        }
        return {};
    }
    // Takes the last answer, not the first, as the one with the new ID. If the server refuses, the
    // ID is empty.
    ObjID Outpost() {
        const auto built = Does(request::GS_FIELD_CREATE_OUTPOST_REQ{.PosX = 124, .PosY = 76, .Name = "Plum"});
        return built ? ObjID(Open<proto::GS_FIELD_CREATE_OUTPOST_ACK>(built->back().message)->OutpostID()) : ObjID();
    }
    // The answer carries the data packed with gzip. The caller owns the unpacked bytes and has to
    // keep them as long as it reads from them.
    std::vector<std::uint8_t> Data(eLoaderGroup::ENUM group) {  // an INFO_BASE
        const auto answers = Does(request::GS_BASE_INFOEX_REQ{.Group = static_cast<int>(group)});
        const auto& packed = Open<proto::GS_BASE_INFOEX_ACK>(answers->front().message)->Data();
        return *Util::GZipHelper::Decompress({packed.begin(), packed.end()});
    }
    // Leaves out the marches of others, which stand in the same list.
    std::vector<std::pair<ObjID, EnumFieldTaskState>> OwnMarches() {
        std::vector<std::pair<ObjID, EnumFieldTaskState>> all;
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        for (const auto& march : Open<proto::INFO_BASE>(data)->FieldTask()) {
            // 1001 is the player's own number.
            if (ObjID(march.OwnerID()).DatabaseID() != 1001) continue;
            all.emplace_back(march.GameObjID(), static_cast<EnumFieldTaskState>(march.State()));
        }
        return all;
    }
    // A kind that isn't told is missing from the map, so reading it with [] gives 0.
    std::map<std::int64_t, std::int64_t> Assets() {
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        std::map<std::int64_t, std::int64_t> assets;
        for (const auto& asset : Open<proto::INFO_BASE>(data)->Asset()) assets[asset.KIND()] = asset.Value();
        return assets;
    }
    // Compares the content only, so several stacks of one item add up, whether they lie among the
    // items or the equipment.
    std::int64_t Held(const ObjID& thing) {
        const auto data = Data(eLoaderGroup::ENUM::Inventory);
        std::int64_t count = 0;
        const auto& all = *Open<proto::INFO_BASE>(data);
        for (const auto& items : {all.Item(), all.EquipItem()}) {
            for (const auto& item : items) {
                if (ObjID(item.ItemID()).ContentID() == thing.ContentID()) count += item.Count();
            }
        }
        return count;
    }
    // Counts the works of guild members and keeps their numbers in m_works. He must be in a guild,
    // since the first guild in the data is read.
    std::size_t WorksToHelp() {
        const auto data = Data(eLoaderGroup::ENUM::Guild);
        m_works.clear();
        for (const auto& worker : Open<proto::INFO_BASE>(data)->Guild()[0].MemberWorkers()) {
            m_works.push_back(worker.TimedTask()[0].TaskUID());
        }
        return m_works.size();
    }
    // Replaced at each call of WorksToHelp, so call that right before sending these numbers.
    std::vector<std::int64_t> m_works;
};

// Gives the details of the first building of this kind, or null if there is none. The pointer
// leads into the buildings' data and ends with it.
template <class Details>
inline const Details* Find(eBuildingKind kind, const proto::List<proto::INFO_BUILDING>& buildings) {
    for (const proto::INFO_BUILDING& building : buildings) {
        if (ObjID(building.BuildingID()).KIND() == static_cast<std::uint64_t>(kind))
            return Open<Details>(building.Description());
    }
    return nullptr;
}

// Later news replaces earlier news, while updates without this building change nothing. The result
// is null if no update names it, and it points into the answers, which must live on.
template <class Details>
inline const Details* FindNews(eBuildingKind kind, const std::vector<peer::Answer>& answers) {
    const Details* last = nullptr;
    for (const peer::Answer& answer : answers) {
        if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) continue;
        const auto& buildings = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Buildings();
        if (const auto* const found = Find<Details>(kind, buildings)) last = found;
    }
    return last;
}

}  // namespace game
