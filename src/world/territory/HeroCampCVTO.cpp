/*
 * Offers one notice above the hero camp, for the first need that Matter() finds. The events heard
 * in awake() only mark the stored answer as stale; the search runs when AddNotice() is next asked
 * and the notice still takes a normal priority. A burst of events thus costs one search, and
 * further calls reuse m_matter. Whatever Matter() comes to depend on must have its event in that
 * list, or the notice keeps showing an old answer.
 */
#include <algorithm>

#include "core/events/Hear.h"
#include "data/tables/COMMON_GACHA_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingObj.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroRules.h"
#include "model/heroes/HeroUse.h"
#include "model/items/InventoryContainer.h"
#include "requests/FunnelLog.h"
#include "world/territory/BuildingCVTO.h"

namespace game {
using enum eWorldObjectOrder;

// Tells what is most pressing for the player's heroes.
class HeroCampCVTO final : public BuildingCVTO {
public:
    void awake() override {
        namespace ID = GameEvent::ID;
        BuildingCVTO::awake();
        Hear(this, &HeroCampCVTO::LookAgain,
             {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_USER_TIMEDTASK,
              ID::DATA_BASE_INFO_BUILDING, ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_SQUAD,
              ID::DATA_BASE_INFO_FIELDTASK, ID::DATA_BASE_INFO_MISSION, ID::DATA_BASE_INFO_LAB,
              ID::DATA_BASE_INFO_SUPPRESSION_CLEAR, ID::DATA_BASE_INFO_USER, ID::DATA_BASE_INFO_DISTRICT,
              ID::DATA_BASE_INFO_FORGOTTENLAB, ID::DATA_BASE_INFO_GUILD_RESEARCH, ID::DATA_BASE_INFO_CHRONICLE_STEP,
              ID::DATA_BASE_INFO_FIRST_TIME_CONTENTS});
    }

protected:
    void LogTap() const override {
        if (Building()->BuildingLevel == 1) Util::SendFunnelLog(302250);
    }
    void AddNotice(HUDNoticeInfo& notice) const override {
        if (!notice.Takes(HUDNoticePriority::Normal)) return;
        // Reads and clears the flag in one step. As the priority is tested before this, a refused
        // call leaves the flag set and the search for later.
        if (std::exchange(m_isStale, false)) m_matter = Matter();
        if (m_matter.order != NoneOrder) notice.Offer(m_matter);
    }

private:
    void LookAgain() { m_isStale = true; }  // Matter() checks all heroes, so it waits for events
    static HUDNoticeInfo Matter();

    // Both are mutable because AddNotice() is const but fills this cache; starting stale makes the
    // first call search.
    mutable HUDNoticeInfo m_matter;
    mutable bool m_isStale = true;
};

static std::uint64_t Recruitable() {
    for (const auto& hero : COMMON_HERO_INFO::Instance().GetHeroList()) {
        const auto kind = static_cast<std::uint64_t>(hero.KIND);
        // CanRecruitHero() gives a code in which 0 means that nothing stands in the way. The first
        // match in the table's order wins, and 0 as a result means no hero.
        if (!hero.HideInPUB && Util::CanRecruitHero(kind) == 0) return kind;
    }
    return 0;
}
static std::uint64_t Upgradable() {
    for (const auto& [id, hero] : User::HeroContainer().Repository()) {
        // Here too 0 means yes. The check needs the hero's own id, while the notice needs only its
        // kind.
        if (Util::CanUpgradeHero(id) == 0) return id.KIND();
    }
    return 0;
}
static std::uint64_t Ticket(std::int64_t gacha) {  // kind of the gacha's ticket if the player has enough of it, else 0
    const auto* const row = COMMON_GACHA_INFO::Instance().GetTABLE(gacha);
    if (!row || row->Consumption.IsEmpty()) return 0;
    const std::uint64_t ticket = row->Consumption.KIND();
    const auto count = User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, ticket));
    // Reaching the constant is enough: were it 10, then 10 tickets would give the kind and 9 would
    // give 0.
    return count >= COMMON_GACHA_INFO::CONST_TICKET_HEADUP_COUNT ? ticket : 0;
}

// The order of the tests is the order of urgency, and the first that holds hides the rest: with a
// wounded hero and a full stack of tickets, only the healing is shown. The premium gacha goes
// before the basic one.
HUDNoticeInfo HeroCampCVTO::Matter() {
    const auto notice = [](eWorldObjectOrder order, std::uint64_t kind = 0) {
        return HUDNoticeInfo{HUDNoticePriority::Normal, order, kind};
    };
    if (Util::HasWoundedHero()) return notice(HeroHeal);
    if (User::HeroContainer().HasImprisonedHero()) return notice(Imprisoned);
    if (const auto hero = Recruitable()) return notice(ProductHero, hero);
    if (const auto hero = Upgradable()) return notice(UpgradeHero, hero);
    if (const auto ticket = Ticket(COMMON_GACHA_INFO::CONST_PREMIUM_GACHA_KIND)) return notice(GachaSystem, ticket);
    if (const auto ticket = Ticket(COMMON_GACHA_INFO::CONST_BASIC_GACHA_KIND)) return notice(GachaSystem, ticket);
    return {};
}

static const Named<HeroCampCVTO> s_named;

}  // namespace game
