// The characters of the player's login, one on each game server. Entering the game empties the list.
#pragma once
#include <string>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_USERBASE;
}

struct InfoUserBase {
    explicit InfoUserBase(std::uint64_t id) : MyObjID(id) {}
    void SetData(const proto::INFO_USERBASE& record);

    std::uint64_t MyObjID;  // the character's user id
    std::int32_t ServerID = 0;
    std::string UserName;
    std::uint64_t ImageID = 0, HeroModelID = 0;
    std::int32_t CastleLV = 0, CastleSubLV = 0;
    std::int64_t RealTimeBirth = 0, RealTimeLogout = 0;
};

struct DATA_BASE_INFO_USERBASE {  // raised once for each changed character
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_USERBASE;
    InfoUserBase info{0};
    bool removed = false;
};

class UserListContainer final : public TDatabaseContainer<UserListContainer, InfoUserBase, DATA_BASE_INFO_USERBASE> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_USERBASE& record);

private:
    std::optional<DATA_BASE_INFO_USERBASE> CreateDispatchEvent() override { return std::nullopt; }
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<InfoUserBase>& character,
                           DATA_BASE_INFO_USERBASE* event) override;
};

}  // namespace game
