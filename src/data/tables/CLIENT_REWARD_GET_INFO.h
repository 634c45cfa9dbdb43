// Lists where the player can get a content that he lacks.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "data/tables/base/CLIENT_REWARD_GET_INFO.h"

namespace game {

class CLIENT_REWARD_GET_INFO final : public gen::CLIENT_REWARD_GET_INFO {
public:
    struct tagGETDATA {
        EnumRewardGetKind Kind{};
        std::uint64_t qdtContentID = 0;  // the monster, stage, mission or recipe; 0 for the depot and shops
        bool operator==(const tagGETDATA&) const = default;
    };

    bool PostLoad() override;

    List<tagGETDATA> GetRewardGetDataList(std::uint64_t contentID) const;

private:
    HashMap<std::uint64_t, std::vector<tagGETDATA>> m_sources;
};

}  // namespace game
