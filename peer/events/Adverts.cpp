/*
 * Remembers which adverts the player has watched and which rewards were taken for them. Daily
 * adverts live in m_seen with their time and in m_paid once rewarded, a doubling that waits to be
 * used is in m_doubling, and the other types share m_others. The versions of Watch update these
 * records, and All joins them into one list for the client. Apart from the daily rewards, which
 * Watch hands out through give, paying is left to the caller. Forget clears what may be watched
 * again on a new day.
 */
#include "peer/events/Adverts.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// Daily adverts come first, so that the search by kind in Watch meets them before another type
// with the same kind. Their RewardFlag is not stored but follows from m_paid.
std::vector<answer::INFO_ADVERTISE_REWARD> Adverts::All() const {
    std::vector<answer::INFO_ADVERTISE_REWARD> adverts;
    for (const auto& [kind, time] : m_seen) {
        adverts.push_back({.AdvertiseRewardID = ObjID(EnumAdvertiseType::DailyReward, kind),
                           .AdvertiseType = static_cast<int>(EnumAdvertiseType::DailyReward),
                           .AdvertiseKind = kind,
                           .BeginTime = time,
                           .EndTime = time,
                           .RewardFlag = m_paid.contains(kind)});
    }
    if (m_doubling) adverts.push_back(*m_doubling);
    adverts.insert(adverts.end(), m_others.begin(), m_others.end());
    return adverts;
}
std::optional<answer::GS_ADVERTISE_REWARD_ACK> Adverts::Watch(const proto::GS_ADVERTISE_REWARD_REQ& asked,
                                                              std::int64_t now, const Inventory::Giver& give) {
    const auto command = static_cast<EnumAdCommand>(asked.Command());
    const int kind = static_cast<int>(asked.KIND());
    // Keeps the time of the first viewing, as try_emplace leaves an existing entry alone.
    if (command == EnumAdCommand::Complete) m_seen.try_emplace(kind, now);
    const auto row = SampleRowOf("COMMON_ADVERTISE_INFO", "[TABLE]", {{"KIND", kind}});
    // The insert has to stay last in this condition, because it marks the kind as paid. Placed
    // earlier, it would use up the reward of an advert that has no row or was not watched. A
    // second Reward request finds the kind in m_paid and gives nothing.
    if (command == EnumAdCommand::Reward && row && m_seen.contains(kind) && m_paid.insert(kind).second)
        give(row->Things("Rewards"));
    // Read after the changes above, so that the answer shows the new time and flag.
    const auto adverts = All();
    const auto seen =
        std::ranges::find(adverts, kind, [](const auto& advert) { return std::int64_t(advert.AdvertiseKind); });
    answer::GS_ADVERTISE_REWARD_ACK answer{.Command = asked.Command()};
    if (command == EnumAdCommand::Start) {  // the player may watch it
        answer.AdvertiseReward =
            answer::INFO_ADVERTISE_REWARD{.AdvertiseRewardID = ObjID(EnumAdvertiseType::DailyReward, kind),
                                          .AdvertiseType = static_cast<int>(EnumAdvertiseType::DailyReward),
                                          .AdvertiseKind = kind};
        return answer;
    }
    if (seen == adverts.end()) return {};
    answer.AdvertiseReward = *seen;
    return answer;
}
// Accepts only Start and Complete for this one type. Start returns the advert with both times at 0
// and stores nothing. Complete keeps it until TakeDoubling, and a further Complete before that
// replaces it, so doublings do not add up.
std::optional<answer::GS_ADVERTISE_DOUBLE_REWARD_ACK> Adverts::Watch(const proto::GS_ADVERTISE_DOUBLE_REWARD_REQ& asked,
                                                                     std::int64_t now) {
    constexpr auto kType = EnumAdvertiseType::ResourceBuildingReward;
    const auto command = static_cast<EnumAdCommand>(asked.Command());
    const bool isSeen = command == EnumAdCommand::Complete;
    if (asked.Type() != static_cast<int>(kType) || (!isSeen && command != EnumAdCommand::Start)) return {};
    const answer::INFO_ADVERTISE_REWARD advert{
        .AdvertiseRewardID = ObjID(kType, static_cast<int>(asked.KIND()), static_cast<int>(asked.OwnerContentID())),
        .AdvertiseType = asked.Type(),
        .AdvertiseKind = asked.KIND(),
        .OwnerContentID = asked.OwnerContentID(),
        .BeginTime = isSeen ? now : 0,
        .EndTime = isSeen ? now : 0};
    if (isSeen) m_doubling = advert;
    return answer::GS_ADVERTISE_DOUBLE_REWARD_ACK{
        .AdvertiseReward = advert, .Type = asked.Type(), .Command = asked.Command()};
}
// Adverts are told apart by type and kind; the owner is not part of the ID, so a known advert
// keeps the owner it was first stored with. Without isSeen the present state is returned and
// nothing is stored. Each full viewing sets both times to now and raises RewardFlag, from 0 to 1,
// then to 2.
answer::INFO_ADVERTISE_REWARD Adverts::Watch(EnumAdvertiseType type, std::int64_t kind, std::int64_t owner, bool isSeen,
                                             std::int64_t now) {
    answer::INFO_ADVERTISE_REWARD advert{.AdvertiseRewardID = ObjID(type, kind, 1),
                                         .AdvertiseType = static_cast<int>(type),
                                         .AdvertiseKind = kind,
                                         .OwnerContentID = owner};
    const auto known =
        std::ranges::find(m_others, advert.AdvertiseRewardID, &answer::INFO_ADVERTISE_REWARD::AdvertiseRewardID);
    if (known != m_others.end()) advert = *known;
    if (!isSeen) return advert;
    advert.BeginTime = advert.EndTime = now;
    advert.RewardFlag = advert.RewardFlag + 1;
    if (known == m_others.end()) return m_others.emplace_back(advert);
    return *known = advert;
}
std::optional<answer::INFO_ADVERTISE_REWARD> Adverts::Watch(const proto::GS_ADVERTISE_LIMITED_REWARD_REQ& asked,
                                                            std::int64_t now) {
    constexpr auto kType = EnumAdvertiseType::SpecialReward;
    // Searched by type alone, so there is a single offer whatever kind is asked for. The first
    // request creates it, and its BeginTime starts the time limit even if the advert is not
    // watched yet.
    auto offer = std::ranges::find(m_others, static_cast<int>(kType),
                                   [](const auto& advert) { return int{advert.AdvertiseType}; });
    if (offer == m_others.end()) {
        offer = m_others.insert(offer, {.AdvertiseRewardID = ObjID(kType, asked.KIND(), 1),
                                        .AdvertiseType = static_cast<int>(kType),
                                        .AdvertiseKind = asked.KIND(),
                                        .OwnerContentID = asked.OwnerContentID(),
                                        .BeginTime = now});
    }
    const std::int64_t lasts = SampleConstant("COMMON_ADVERTISE_INFO", "AD_TUTORIAL_SPECIAL_REWARD_LIMIT_TIME");
    const bool isOpen = now <= offer->BeginTime + lasts;
    // An offer that was taken is closed for good. After the time limit it goes on only if an
    // earlier request had set m_hasBegunOffer. With a limit of 600 seconds and a start at 1000, it
    // is open up to and including 1600.
    if (offer->RewardFlag > 0 || (!isOpen && !m_hasBegunOffer)) return {};
    // Follows the check above, so a request that comes too late cannot reopen the offer by its own
    // AdViewState. Once set, the flag stays.
    m_hasBegunOffer |= asked.AdViewState();
    if (asked.Command() == static_cast<int>(EnumAdCommand::Complete)) offer->EndTime = now, offer->RewardFlag = 1;
    return *offer;
}
// Looks only at m_others. For types recorded by the general Watch, an entry means a full viewing,
// but a SpecialReward is entered at its first request, so for that type a match does not prove
// that it was watched.
bool Adverts::HasWatched(EnumAdvertiseType type, std::int64_t kind) const {
    return std::ranges::any_of(m_others, [&](const answer::INFO_ADVERTISE_REWARD& advert) {
        return advert.AdvertiseType == static_cast<int>(type) && advert.AdvertiseKind == kind;
    });
}
// Empties the store while reading it, so a doubling is used once. The copy returned is marked as
// rewarded; without a waiting doubling the result is empty.
std::optional<answer::INFO_ADVERTISE_REWARD> Adverts::TakeDoubling() {
    auto used = std::exchange(m_doubling, std::nullopt);
    if (used) used->RewardFlag = 1;
    return used;
}
void Adverts::Forget(std::int64_t now) {
    // Compares whole days, not the time passed: with days of 86,400 seconds, 86,399 and 86,400
    // fall on different days though they are one second apart.
    const auto isOld = [&](std::int64_t seconds) { return seconds / kDaySeconds != now / kDaySeconds; };
    std::erase_if(m_seen, [&](const auto& advert) { return isOld(advert.second); });
    // Needs m_seen to be cleared first: a kind that is no longer there loses its paid mark too,
    // and can be rewarded again.
    std::erase_if(m_paid, [&](int kind) { return !m_seen.contains(kind); });
    std::erase_if(m_others, [&](const answer::INFO_ADVERTISE_REWARD& advert) {
        // First kills and the special offer are kept for good, since their entries are what stops
        // a second reward. A waiting doubling is not touched here either.
        const bool returns = advert.AdvertiseType != static_cast<int>(EnumAdvertiseType::FirstKillReward) &&
                             advert.AdvertiseType != static_cast<int>(EnumAdvertiseType::SpecialReward);
        return returns && isOld(advert.EndTime);
    });
}

}  // namespace peer
