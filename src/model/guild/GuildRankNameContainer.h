// The rank names that the player's guild has chosen. MyGuild::GetRankName also knows the default ones.
//     MyGuild::GuildRankNameContainer().Upsert(GuildRankName{EnumGuildMemberRank::R3, name});
#pragma once
#include <string>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_RANKNAME;
}

// A rank name set by the client, for Upsert without a server record.
struct GuildRankName {
    EnumGuildMemberRank Rank{};
    std::string RankName;
};

// MyObjID packs the Guild category and the rank into one number, so the rank is read back from it
// and needs no field of its own.
struct GuildRankNameObj {
    explicit GuildRankNameObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_GUILD_RANKNAME& record);
    void SetData(const GuildRankName& record) { RankName = record.RankName; }
    // An empty name means that the guild has no name of its own for this rank.
    bool Expired() const { return RankName.empty(); }
    EnumGuildMemberRank Rank() const { return static_cast<EnumGuildMemberRank>(ObjID::GetKIND(MyObjID)); }

    const std::uint64_t MyObjID;
    std::string RankName;
};

struct DATA_BASE_INFO_GUILD_RANKNAME {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_RANKNAME;
    EnumGuildMemberRank Rank{};
    std::string RankName;
    // Rank and name are overwritten together, so they belong to the same entry.
    void SetCurr(const GuildRankNameObj* name, bool) { Rank = name->Rank(), RankName = name->RankName; }
};

class GuildRankNameContainer final
    : public TGuildContainer<GuildRankNameContainer, std::uint64_t, GuildRankNameObj, DATA_BASE_INFO_GUILD_RANKNAME> {
public:
    // Both ExportObjID overloads go through here, so R3 in a server record and R3 in a
    // GuildRankName give the same id.
    static std::uint64_t IDOf(EnumGuildMemberRank rank) { return ObjID::MakeContentID(EnumCategory::Guild, rank); }
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_RANKNAME& record);
    static std::uint64_t ExportObjID(const GuildRankName& record) { return IDOf(record.Rank); }
};

}  // namespace game
