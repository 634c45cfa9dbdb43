// Applications to join the player's guild.
#pragma once
#include <string>

#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_GUILD_APPLY;
}

struct GuildJoinApplyObj {
    explicit GuildJoinApplyObj(std::uint64_t userID) : MyObjID(userID) {}
    void SetData(const proto::INFO_GUILD_APPLY& record);

    // Fixed at construction, so SetData can refresh the applicant's details but never turn the
    // object into another user's application.
    const std::uint64_t MyObjID;  // the user's id
    std::string Name, GuildNick;
    std::uint64_t PortraitImageID = 0;
    std::int32_t Level = 0, CommanderRank = 0;
    std::int64_t BattlePower = 0;
    std::string Message;
};

struct DATA_BASE_INFO_GUILD_JOIN_APPLY {  // describes the last change of a batch
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_JOIN_APPLY;
    std::uint64_t prevID = 0;  // 0: the application is new
    std::uint64_t currID = 0;
    bool removed = false;
    // A null pointer is allowed here and gives prevID 0, which marks a new application.
    void SetPrev(const GuildJoinApplyObj* apply) { prevID = apply ? apply->MyObjID : 0; }
    // Needs an object even for a removal, because currID is read from it. After a removal, currID
    // is therefore the id of the application that went away.
    void SetCurr(const GuildJoinApplyObj* apply, bool isRemoved) { currID = apply->MyObjID, removed = isRemoved; }
};

class GuildJoinApplyContainer final : public TGuildContainer<GuildJoinApplyContainer, std::uint64_t, GuildJoinApplyObj,
                                                             DATA_BASE_INFO_GUILD_JOIN_APPLY> {
public:
    // Keeps to the guild of the player: applications to other guilds get the id 0.
    static std::uint64_t ExportObjID(const proto::INFO_GUILD_APPLY& record);
};

}  // namespace game
