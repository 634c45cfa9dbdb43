/*
 * Answers requests about heroes: healing, growth, skills, draws and equipment. The handlers find
 * the hero in `me.squads`, let `me.camp`, the infirmary or the armoury apply the rules, and
 * collect payment where one is due. Balances and supplies are read after payment, so the client
 * sees what is left. An empty list means that the request was refused.
 */
#include "peer/heroes/HeroAnswers.h"

#include <algorithm>

#include "core/Enums.h"
#include "net/answer/GS_GACHA.h"
#include "net/answer/GS_HERO.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_CRAFT.h"
#include "net/proto/GS_GACHA.h"
#include "net/proto/GS_HERO.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "peer/OnRequest.h"
#include "peer/People.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/Told.h"
#include "peer/base/Buildings.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/heroes/Infirmary.h"
#include "peer/items/Purse.h"
#include "peer/missions/MissionAnswers.h"
#include "peer/missions/MissionBook.h"
#include "peer/shop/Goods.h"
#include "peer/shop/Payments.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

// TakeHealed hands over the heroes whose time is up, and the squads are then told of each. The
// flag is set only if there were some, so calling this with nobody healed changes nothing in the
// squads.
void DischargeHealed(Player& me) {
    const auto healed = me.infirmary->TakeHealed(GameTimeMS(me));
    for (const ObjID& hero : healed) me.squads->Heal(hero);
    if (!healed.empty()) me.told->haveSquadsChanged = true;
}

// Works in two passes, so that nothing is healed unless the whole price can be paid: first the
// tasks are gathered and priced, then they are ended.
static Answers Heal(Player& me, const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ& asked) {
    const std::int64_t now = GameTimeMS(me);
    std::int64_t dollars = 0;
    std::vector<answer::INFO_TIMEDTASK*> healing;  // without heroes who have recovered in the meantime
    for (const auto& wounded : asked.HealInfos()) {
        answer::INFO_TIMEDTASK* const task = me.infirmary->Find(wounded.TaskUID());
        // A task named twice in the request is priced and healed once, and an unknown one is
        // passed over without spoiling the rest.
        if (!task || std::ranges::count(healing, task) > 0) continue;
        dollars += Infirmary::PriceOf(*me.squads->HeroOf(task->GameObjID), *task, now);
        healing.push_back(task);
    }
    if (!Pay(me, {.dollars = dollars})) return {};
    answer::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK healed{.TimeStamp = now, .Asset = Supplies(me)};
    for (answer::INFO_TIMEDTASK* const task : healing) {
        // Moving the end to this moment is what makes the healing finished; DischargeHealed below
        // then collects these heroes like those who recovered by waiting.
        task->EndTime = now;
        healed.TimedTask.push_back(*task);
    }
    if (asked.SetAutoRegistUnit()) {
        healed.SetAutoRegistUnit = healed.AutoRegistSuccessed = true;
        // Goes through the request rather than `healing`, so squads of heroes who had already
        // recovered are refilled too. One failure clears the success flag, but the others are
        // still tried.
        for (const auto& wounded : asked.HealInfos()) {
            if (!me.squads->Refill(wounded)) healed.AutoRegistSuccessed = false;
        }
        healed.Squads = me.squads->All();
        healed.Units = me.squads->Reserve();
    }
    DischargeHealed(me);
    return {Make(healed)};
}

Answers OnRequest::GS_HERO_GROWUP_REQ(Player& me, const proto::GS_HERO_GROWUP_REQ& asked) {
    constexpr int kExperienceForGem = 10;  // as in COMMON_CONST_INFO
    answer::INFO_HERO* const hero = me.squads->HeroOf(asked.HeroID());
    const int lack = asked.UseGem() ? me.camp->LackOf(hero) : 0;
    // Coins are rounded up: a lack of 25 costs (25 - 1) / 10 + 1 = 3, and so does a lack of 30. If
    // they can't be paid, no points are added.
    if (lack > 0 && !PayCoins(me, "hero.experience", (lack - 1) / kExperienceForGem + 1)) return {};
    // Tops the points up to exactly the price, so that Grow can take it. Without gems the lack is
    // 0 and Grow succeeds only on points already there.
    me.camp->AddPoints(lack);
    answer::GS_HERO_GROWUP_ACK grown = me.camp->Grow(hero);
    grown.UseGem = asked.UseGem();
    grown.CurCoin = me.world.payments.Coins(me.id);
    Answers answers{Make(grown)};
    // A filled list means that the hero exists and has risen, so `hero` can be used here and the
    // mission moves only for real growth.
    if (!grown.Hero.empty())
        TellMoved(answers, me.missions->Do(EnumMissionCategory::HeroExpUp, ObjID(hero->HeroID).KIND()));
    return answers;
}

Answers OnRequest::GS_HERO_UPGRADE_REQ(Player& me, const proto::GS_HERO_UPGRADE_REQ& asked) {
    // Answered even if the hero didn't rise; the answer then carries no hero.
    return {Make(me.camp->Raise(me.squads->HeroOf(asked.HeroID())))};
}

Answers OnRequest::GS_HERO_SKILL_ENHANCE_REQ(Player& me, const proto::GS_HERO_SKILL_ENHANCE_REQ& asked) {
    if (const auto done = me.camp->Enhance(asked, me.squads->HeroOf(asked.HeroID()))) return {Make(*done)};
    return {};
}

// The client asks about another player's hero.
Answers OnRequest::GS_HERO_INFO_REQ(Player&, const proto::GS_HERO_INFO_REQ& asked) {
    const Person* const owner = FindPerson(asked.UserDataBaseID());
    // An owner who isn't found is shown with a hero of level 3. The hero's level is otherwise
    // taken from the owner's.
    const answer::INFO_HERO_SHOW hero{.HeroID = ObjID(asked.HeroID()), .LV = owner ? owner->level : 3, .AwakenLV = 1};
    return {Make(answer::GS_HERO_INFO_ACK{.HeroShow = hero})};
}

Answers OnRequest::GS_INVEN_USE_HEROLEVELUP_REQ(Player& me, const proto::GS_INVEN_USE_HEROLEVELUP_REQ& asked) {
    const auto done = me.camp->Teach(asked, me.squads->HeroOf(asked.HeroID()));
    if (!done) return {};
    Answers answers{Make(*done)};
    // Reached only when a level was gained, so a refused book doesn't count for the mission.
    TellMoved(answers, me.missions->Do(EnumMissionCategory::HeroExpUp, ObjID(asked.HeroID()).KIND()));
    return answers;
}

Answers OnRequest::GS_GACHA_PLAY_REQ(Player& me, const proto::GS_GACHA_PLAY_REQ& asked) {
    if (const auto drawn = me.camp->Draw(asked)) return {Make(*drawn)};
    return {};
}

Answers OnRequest::GS_GACHA_TICKET_PURCHASE_REQ(Player& me, const proto::GS_GACHA_TICKET_PURCHASE_REQ& asked) {
    for (const SampleRow& row : SampleRows("COMMON_GACHA_INFO", "[TICKETPRICE]")) {
        const bool isIt =
            row.Number("GachaKIND") == asked.GachaKIND() && row.Number("ProductKIND") == asked.ProductKind();
        if (!isIt) continue;
        // Only the first row that matches both kinds is tried. If its cost can't be paid, the
        // search ends and the request gets no answer.
        if (!PayCoins(me, "draw.coin", static_cast<int>(row.Number("Cost")))) break;
        for (const ObjID& tickets : row.Things("Product")) Give(me, tickets);
        return {Make(answer::GS_GACHA_TICKET_PURCHASE_ACK{.Item = me.camp->Items(),
                                                          .CurrCoin = me.world.payments.Coins(me.id)})};
    }
    return {};
}

Answers OnRequest::GS_CRAFT_EQUIP_UPGRADE_REQ(Player& me, const proto::GS_CRAFT_EQUIP_UPGRADE_REQ& asked) {
    const auto iron = me.squads->Arms().IronFor(asked, me.squads->HeroOf(asked.OwnerID()), CastleLevel(me));
    // Paying comes between the check and Raise, because Raise itself neither checks nor charges.
    if (!iron || !Pay(me, {.iron = *iron})) return {};
    auto raised = me.squads->Arms().Raise(asked);
    raised.Asset = Supplies(me);
    return {Make(raised)};
}

Answers OnRequest::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ(Player& me,
                                                     const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_REQ& asked) {
    return Heal(me, asked);
}

}  // namespace peer
