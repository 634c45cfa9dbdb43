// The posts of the player's guild. Each is held by one member at most, who gets its buffs.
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
    std::uint64_t UserID = 0;          // the member who holds the post; 0: nobody
    std::int64_t LockEndGameTime = 0;  // the post can't change hands before then
};

struct DATA_BASE_INFO_GUILD_ROLE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_GUILD_ROLE;
};

class GuildRoleContainer final
    : public TGuildContainer<GuildRoleContainer, std::uint64_t, GuildRoleObj, DATA_BASE_INFO_GUILD_ROLE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_ROLE_GUILD& record);

    Ptr<const GuildRoleObj> GetRole(std::uint64_t kind) const;
    Ptr<const GuildRoleObj> GetRole_ByUserID(std::uint64_t userID) const;  // null: the user holds no post

private:
    std::optional<DATA_BASE_INFO_GUILD_ROLE> CreateDispatchEvent() override { return std::nullopt; }
    void OnPreProcessData(const std::uint64_t& id, DATA_BASE_INFO_GUILD_ROLE* event) override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<GuildRoleObj>& role,
                           DATA_BASE_INFO_GUILD_ROLE* event) override;

    std::uint64_t m_prevUserID = 0;  // who held the post before the current change
};

}  // namespace game
