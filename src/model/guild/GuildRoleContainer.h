// The posts of the player's guild. One member at most holds each, and has its buffs.
#pragma once
#include "events/GameEvent.h"
#include "model/guild/TGuildContainer.h"

namespace game {
namespace proto {
struct INFO_ROLE_GUILD;
}

struct GuildRoleObj {
    explicit GuildRoleObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_ROLE_GUILD& record);
    std::uint64_t KIND() const { return ObjID::GetKIND(MyObjID); }

    const std::uint64_t MyObjID;
    std::uint64_t UserID = 0;          // who holds it; 0: nobody
    std::int64_t LockEndGameTime = 0;  // until then it stays as it is
};

struct DATA_BASE_INFO_GUILD_ROLE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ROLE;
};

class GuildRoleContainer final
    : public TGuildContainer<GuildRoleContainer, std::uint64_t, GuildRoleObj, DATA_BASE_INFO_GUILD_ROLE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_ROLE_GUILD& record);

    Ptr<const GuildRoleObj> GetRole(std::uint64_t kind) const;
    Ptr<const GuildRoleObj> GetRole_ByUserID(std::uint64_t userID) const;  // null for who holds none

private:
    std::optional<DATA_BASE_INFO_GUILD_ROLE> CreateDispatchEvent() override { return std::nullopt; }
    void OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_GUILD_ROLE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<GuildRoleObj>& role,
                           DATA_BASE_INFO_GUILD_ROLE* event) override;

    std::uint64_t m_prevUserID = 0;  // who held the role that is just changing
};

}  // namespace game
