/*
 * Turns points into hero levels and shards into grades. Both methods change the caller's hero in
 * place and answer with a copy. If the hero is null or the stock too small, nothing is spent and
 * the answer has no hero, but still the present stock.
 */
#include "HeroCamp.h"

#include "core/Enums.h"

namespace peer {

using namespace game;

answer::GS_HERO_GROWUP_ACK HeroCamp::Grow(answer::INFO_HERO* hero) {
    constexpr int kPrice = 100;
    answer::GS_HERO_GROWUP_ACK answer;
    if (hero && m_points >= kPrice) {
        m_points -= kPrice;
        hero->LV = hero->LV + 1;
        answer.Hero = {*hero};
    }
    answer.Asset = {Points()};
    return answer;
}
answer::GS_HERO_UPGRADE_ACK HeroCamp::Raise(answer::INFO_HERO* hero) {
    constexpr int kPrice = 10;
    answer::GS_HERO_UPGRADE_ACK answer{.RightNow = true};
    // The 25 shards at the start pay for two grades and leave 5.
    if (hero && m_shards >= kPrice) {
        m_shards -= kPrice;
        hero->AwakenLV = hero->AwakenLV + 1;
        answer.HeroID = hero->HeroID;
        answer.Hero = {*hero};
    }
    answer.Item = {Shards()};
    return answer;
}
answer::INFO_ASSET HeroCamp::Points() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::CommanderOfficerExpPoint), .Value = m_points};
}
answer::INFO_ITEM HeroCamp::Shards() const {
    return {.ItemID = ObjID(EnumCategory::Item, 101, 101), .Count = m_shards};
}

}  // namespace peer
