#include "peer/player/Profile.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const ObjID kMedal(EnumCategory::Item, 938'001, 938'001);

answer::INFO_ASSET Profile::Points() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::VIPPoint), .Value = m_points};
}
answer::INFO_ITEM Profile::Medals() const {
    return {.ItemID = kMedal, .Count = m_medals};
}
bool Profile::IsMedal(const ObjID& item) {
    return item.ContentID() == kMedal.ContentID();
}

bool Profile::HasMostHonour() const {
    return m_level >= std::ssize(SampleRows("COMMON_VIP_INFO", "[TABLE]"));
}
// Points beyond the last level are kept.
answer::GS_INVEN_USE_RESOURCE_ACK Profile::Use(const proto::GS_INVEN_USE_RESOURCE_REQ& asked) {
    constexpr int kPointsInOne = 100;
    const auto levels = SampleRows("COMMON_VIP_INFO", "[TABLE]");
    const int count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, m_medals));
    m_medals -= count;
    m_points += count * kPointsInOne;
    for (; m_level < static_cast<int>(levels.size()); ++m_level) {
        const auto needed = static_cast<int>(levels[static_cast<std::size_t>(m_level) - 1].Number("VIP_EXP_POINT"));
        if (m_points < needed) break;
        m_points -= needed;
    }
    return {
        .Consumption = kMedal.ModValue1(static_cast<std::uint64_t>(count)), .Asset = {Points()}, .Item = {Medals()}};
}
answer::GS_VIP_DAILY_REWARD_ACK Profile::Reward(std::int64_t now, Inventory& bag) {
    answer::GS_VIP_DAILY_REWARD_ACK answer{.Info = {Honour()}};
    if (m_rewarded / kDaySeconds == now / kDaySeconds) return answer;
    m_rewarded = now;
    const ObjID barrels = bag.AddBarrels(m_level);
    return {.Info = {Honour()}, .Items = bag.Items(), .Rewards = {barrels}};
}

void Profile::Add(const ObjID& skin, std::int64_t now) {
    const auto kind = static_cast<std::int64_t>(skin.KIND());
    const auto held = std::ranges::find_if(m_skins, [&](const auto& each) { return each.KIND == kind; });
    std::int64_t end = now;
    if (held != m_skins.end()) {
        if (held->EndTime == 0) return;  // the player has it for good
        end = std::max<std::int64_t>(now, held->EndTime);
        m_skins.erase(held);
    }
    m_skins.push_back({.KIND = kind, .BeginTime = now, .EndTime = skin.Value1() > 0 ? end + skin.Value1() * 1'000 : 0});
}
std::vector<answer::INFO_CUSTOMIZING> Profile::DropOld(std::int64_t now) {
    std::vector<answer::INFO_CUSTOMIZING> gone;
    const auto isOver = [now](const answer::INFO_CUSTOMIZING& skin) { return skin.EndTime > 0 && skin.EndTime <= now; };
    std::ranges::copy_if(m_skins, std::back_inserter(gone), isOver);
    std::erase_if(m_skins, isOver);
    for (auto& skin : gone) {
        skin.RemoveFlag = true;
        if (skin.KIND == m_skin) m_skin = kFirstSkin;
    }
    return gone;
}
answer::INFO_COMMANDER_SKIN Profile::Worn() const {
    return {.SkinType = static_cast<std::int16_t>(EnumCustomizingType::IsleSkin), .KIND = m_skin};
}

answer::INFO_COMMANDER_SHOW Profile::Show(const answer::INFO_USER& user, int hero, int heroLevel) {
    return {.UserID = ObjID(EnumCategory::User, 0, std::int64_t{user.UserID}),
            .Name = user.Name,
            .HeroModelID = user.HeroModelID,
            .GuildID = user.GuildID,
            .GuildNick = user.GuildNick,
            .GuildName = user.GuildName,
            .CommanderLv = user.LV,
            .HeadquarterLv = user.CastleLV,
            .VipLv = 1,
            .BattlePower = user.BattlePower,
            .CommanderRank = user.CommanderRank,
            .HeroSimples = {{.HeroID = ObjID(EnumCategory::Hero, hero, 1), .LV = heroLevel, .AwakenLV = 1}}};
}

}  // namespace peer
