#include "model/buffs/BuffContents.h"

#include "model/User.h"
#include "pending/NotBuilt.h"

namespace game::BuffContents {

BuffValue GetGuildBuffValue(const BuffQuery&) {
    if (!User::Instance().GuildID.IsEmpty()) NotBuilt("BuffContents::GetGuildBuffValue");
    return {};
}
BuffValue GetHeroBuffValue(const HeroObj&, std::uint64_t) {
    NotBuilt("BuffContents::GetHeroBuffValue");
    return {};
}
BuffValue GetTroopSkillBuffValue(std::span<const Ptr<const HeroObj>>, std::uint64_t) {
    NotBuilt("BuffContents::GetTroopSkillBuffValue");
    return {};
}
std::int64_t GetBuffedCP_GlobalPVP(const HeroObj&) {
    NotBuilt("BuffContents::GetBuffedCP_GlobalPVP");
    return 0;
}

}  // namespace game::BuffContents
