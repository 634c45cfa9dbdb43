// The titles of this server, such as its general. Each is held by one player at most, who gets its buffs.
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "core/time/Time.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_ROLE;
}

struct RoleObj {
    explicit RoleObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_ROLE& record);
    std::int64_t KIND() const { return static_cast<std::int64_t>(ObjID::GetKIND(MyObjID)); }
    TimeSpan GetRenewalRemainGameTime() const;  // until the title can be given to somebody else

    const std::uint64_t MyObjID;
    bool AssignUser = false;                       // somebody holds the title
    std::uint64_t UserID = 0;                      // who holds the title, or held it last
    std::int64_t LockEndGameTime = 0;              // the title stays as it is until then
    std::string UserName, UserLevel, BattlePower;  // as they are shown
    std::string GuildNick;                         // "[ABC]"; empty without a guild
    std::uint64_t PortraitID = 0;
};

struct DATA_BASE_INFO_ROLE {  // raised once for each title in a message
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_ROLE;
    std::uint64_t ContentID = 0;
    bool Remove = false;
};

class RoleManager final : public TContentContainer<RoleManager, RoleObj, DATA_BASE_INFO_ROLE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_ROLE& record);

    Ptr<const RoleObj> FindRoleByKIND(std::int64_t kind) const;
    Ptr<const RoleObj> FindRoleByUID(std::uint64_t userID) const;  // null: this user holds no title
    std::int64_t FindKINDByUID(std::uint64_t userID) const;        // 0: this user holds no title
    bool IsServerChief() const;  // the player is the general, who gives the other titles
    void GrantBuffs() const;     // of the player's own title

private:
    std::string_view DefaultEventID() const override;
    std::optional<DATA_BASE_INFO_ROLE> CreateDispatchEvent() override { return std::nullopt; }
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<RoleObj>& role,
                           DATA_BASE_INFO_ROLE* event) override;
    void OnPostWork(eObjContainerMethod method) override;
};

}  // namespace game
