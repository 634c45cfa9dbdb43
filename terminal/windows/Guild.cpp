/*
 * Rewords drafts of the guild windows: splits counts of news, names land colours and free places,
 * and tells states that the game shows only by marks or grey buttons. The tables at the end
 * connect window and row types with their functions, which edit a filled draft. Two windows get
 * more than words: the gun of the gift window and the places on the alliance map receive touches
 * that run later, and test the references they hold first. For that map, FreePlace and
 * LeadToPlaces prepare what AddAllies then adds.
 */
#include <algorithm>
#include <set>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "core/jobs/Held.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "engine/Routine.h"
#include "model/User.h"
#include "model/guild/GuildEventRules.h"
#include "model/guild/GuildFestivalContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildNewMarks.h"
#include "model/guild/MyGuild.h"
#include "terminal/Draft.h"
#include "terminal/Screen.h"
#include "terminal/Texts.h"
#include "terminal/windows/Tellers.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/guild/GUI_GuildAllianceWindow.h"
#include "ui/guild/GUI_GuildAttendWindow.h"
#include "ui/guild/GUI_GuildCommonPopup.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/guild/GUI_GuildGiftWindow.h"
#include "ui/guild/GUI_GuildInvitePopup.h"
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/guild/GUI_GuildJointAttackInfoWindow.h"
#include "ui/guild/GUI_GuildListWindow.h"
#include "ui/guild/GUI_GuildMarkWindow.h"
#include "ui/guild/GUI_GuildMarketWindow.h"
#include "ui/guild/GUI_GuildNationalityPopup.h"
#include "ui/guild/GUI_GuildPreferencesWindow.h"
#include "ui/guild/GUI_GuildRaidPopup.h"
#include "ui/guild/GUI_GuildRankPermissionPopup.h"
#include "ui/guild/GUI_GuildWindow.h"
#include "ui/guild/GuildAlliancePage.h"
#include "ui/guild/GuildMemberSheet.h"
#include "ui/guild/GuildRanking.h"
#include "ui/guild/SupportPages.h"
#include "ui/system/GUIScene.h"
#include "world/alliances/GuildAlliance.h"
#include "world/alliances/GuildAllianceManager.h"

namespace game {

// The guild's counts of things to do include donations, which nobody has to give. This tells them apart.
std::string NewsOfGuild(const std::string& count, std::int64_t gifts) {
    // A count that isn't a number, or is smaller than the gifts, can't be split, and is told as it
    // came.
    const auto all = ParseNumber<std::int64_t>(count);
    if (gifts == 0 || !all || *all < gifts) return Said("to do:") + " " + count;
    const std::string given = Said("you may give:") + " " + std::to_string(gifts);
    // A count of 7 with 3 gifts gives "to do: 4 | you may give: 3". A count of 3 gives only "you
    // may give: 3".
    return *all == gifts ? given : Said("to do:") + " " + std::to_string(*all - gifts) + " | " + given;
}
static void TellNews(const GUI_GuildWindow& window, PartDraft& part) {
    const std::int64_t buildings = GuildManager::GetNewMarkCount_ConstructingUpgrading();
    const std::int64_t research = GuildManager::GetNewMarkCount_Research();
    const auto tell = [&](const Component& button, std::int64_t gifts) {
        Thing* const thing = part.Of(button);
        // Without the bar the button has no count, and without the button there is no name to
        // search. Both cases end here.
        const std::size_t mark = thing ? thing->name.find(" | ") : std::string::npos;
        if (mark == std::string::npos) return;
        // The count is what follows the last space, so "Guild | to do: 5" gives "5". It must be
        // read before the replacement, which keeps the name and the 3 characters of the bar, and
        // rewrites all that follows.
        const std::string count = thing->name.substr(thing->name.rfind(' ') + 1);
        thing->name.replace(mark + 3, thing->name.npos, NewsOfGuild(count, gifts));
    };
    // The tab sums up the gifts to buildings and to research, while the button inside is about
    // buildings alone.
    tell(*window.tabMarks[0].button, buildings + research);
    tell(*window.btn_Building->button, buildings);
}
static void TellApplications(const GUI_GuildPreferencesWindow&, PartDraft& part) {
    const std::int64_t applications = GuildManager::GetNewMarkCount_JoinAllianceApply();
    for (Thing& thing : part.things) {  // the button that leads to this window has the same mark
        if (applications > 0 && thing.ownName.ends_with("btn_Tab5"))
            thing.name += " | " + Said("to do") + ": " + std::to_string(applications);
    }
}

// No rank follows the last one, but points still count for its own reward.
static void TellLastRank(const GUI_GuildFestivalWindow& festival, PartDraft& part) {
    const int rank = MyGuild::GuildFestivalContainer().State().rank;
    const int last = COMMON_GUILD_FESTIVAL_INFO::Instance().GetMaxRank();
    // There are three cases. With a last rank of 10, rank 9 changes nothing. Rank 10 loses the
    // line about the next rank and gets new words for its points. Rank 11 loses the points too,
    // and says that all ranks are passed.
    if (rank < last) return;
    part.Hide(*festival.lbl_NextRank);
    std::string* const points = part.Of(*festival.lbl_RankPoint);
    if (points) *points = Said("The last rank, for its reward:") + " " + TextOf(*festival.lbl_RankPoint);
    if (rank == last) return;
    part.Hide(*festival.lbl_RankPoint);
    if (std::string* const own = part.Of(*festival.lbl_Rank)) *own = Said("Your guild has passed all ranks.");
}
static void TellRaid(const GUI_GuildRaidPopup&, PartDraft& part) {
    if (part.texts.empty())
        part.Tell(Said("A raid calls monsters to the map. Beat them in time, and take the rewards after it."));
    // NONE means that nothing stands in the way of taking the reward.
    if (GuildManager::CanReceiveInvaderRaidReward() == GuildManager::FailedReason::NONE)
        part.Tell(Said("For the last one \"Take your reward\" stands in the menu."));
}

// The gun at the guild's gift box fires as long as its button is held. Lines typed meanwhile wait until it is silent.
static Routine FireAll(Ref<const GUI_GuildGiftWindow> window) {
    // Lives in the coroutine until its end, so the hold lasts through both waits, also the final
    // 0.3 seconds. The window comes in by value, because a reference to the caller's variable
    // could be dead after the first wait.
    const Held held{Hold::Touches};
    // The press is made once. After each wait the loop tests the window again, since it may close
    // while the gun fires.
    window->btn_Fire->onPress();
    while (window && window->IsFiring()) co_await seconds(0.1);
    co_await seconds(0.3);  // a fast server has counted the hits by then
}
static void HoldGun(const GUI_GuildGiftWindow& window, PartDraft& part) {
    Thing* const gun = part.Of(*window.btn_Fire);
    if (!gun) return;
    // The touch starts a press that lasts, in place of a plain click. It runs later, so it keeps a
    // Ref rather than the plain reference, and returns false without firing if the window is gone.
    gun->touch = [window = Ref(window)] {
        if (window) window->btn_Fire->run(FireAll(window));
        return bool(window);
    };
}

static std::string FreePlace(const GuildAlliance::Place& place) {  // empty: a touch does nothing
    const auto* const window = GUIScene::Instance()->GetDisplay<GUI_GuildAllianceWindow>();
    if (!MyGuild::Exists()) return {};  // only allies can fill it
    // Unless the window is looking for a guild to lead the player's own, a free place is described
    // as one for an ally.
    if (!window || !window->SeeksGuildAbove())
        return Said("a free place for an ally (touch it for the settings of your guild, which fill it)");
    const GuildData* const above = place.object().getAbove<GuildAlliance>()->Above(place);
    if (!above || above->GuildID == User::Instance().GuildID) return {};  // a guild can't lead itself
    // Guilds of the player's own alliance aren't asked. The id 0 means none, so the first test
    // keeps two guilds without an alliance from counting as partners.
    if (above->AllianceID != 0 && above->AllianceID == MyGuild::BaseInfo().AllianceID) return {};
    return *Format(Said("a free place below {0} (touch it to ask them to lead your guild)"), above->NickName);
}
// On the map of alliances, guilds and free places can be touched. In the game, a row of the list only finds its guild
// on that map, and takes a second touch there. Here, one touch does both.
static std::vector<ObjID> LeadToPlaces(const std::vector<GuildAlliance::Place*>& places, PartDraft& part) {
    // Collects the guilds whose rows now lead to the map, for AddAllies to leave out, so that they
    // aren't offered twice.
    std::vector<ObjID> listed;
    for (RowDraft& row : part.rows) {
        for (Thing& thing : row.things) {
            const auto* const block = thing.object->get<GUI_GuildAllianceWindow::Block>();
            if (!block || !thing.ownName.starts_with("m_sheet_Guilds")) continue;
            const ObjID guild = block->GetItemData()->guild.MyObjID;
            const auto place =
                std::ranges::find(places, guild, [](const auto* each) { return ObjID(each->guild.GuildID); });
            if (place == places.end()) continue;  // the guild stands elsewhere
            listed.push_back(guild);
            // The size is taken after the push, so the names run from listedGuild1 upward and
            // differ from each other, whatever the rows were called before.
            thing.ownName = "listedGuild" + std::to_string(listed.size());
            thing.touch = [it = Ref<GuildAlliance::Place>(*place)] {
                if (it) GuildAllianceManager::Choose(*it);
                return bool(it);
            };
        }
    }
    return listed;
}
static void AddAllies(const GUI_GuildAllianceWindow&, PartDraft& part) {
    const SceneObject* const map = findObject("/@AllianceList");
    // The map is an object of the scene, not a part of the window. Until it is there, the draft
    // stays as it is.
    if (!map) return;
    const auto places = map->getAll<GuildAlliance::Place>();
    const std::vector<ObjID> listed = LeadToPlaces(places, part);
    std::set<std::string> freePlaces;  // one is enough of those that lead to the same guild
    for (GuildAlliance::Place* const place : places) {
        const bool isFree = place->guild.GuildID.IsEmpty();
        const std::string name = isFree ? FreePlace(*place) : OneLine(place->m_lbl_Name->text);
        // The set is asked only about free places with a name, and insert reports false for a name
        // that it already has. The name includes the guild above, so three free places below one
        // guild give one entry.
        if (isFree && (name.empty() || !freePlaces.insert(name).second)) continue;
        if (std::ranges::count(listed, ObjID(place->guild.GuildID)) > 0) continue;
        part.things.push_back(
            {Said("On the map:") + " " + name + (place->IsLit() ? Mark("chosen: touch it to read about it") : ""),
             "Guild",
             [it = Ref<GuildAlliance::Place>(place)] {
                 if (it) GuildAllianceManager::Choose(*it);
                 return bool(it);
             },
             &place->object()});
    }
}

// Adds what a building is for, which the game tells only in the list of buildings that the guild may build.
static void TellUse(const GUI_GuildCommonPopup&, PartDraft& part) {
    for (const auto& building : COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT()) {
        const std::string name = OneLine(Util::Text(building.Name));
        // Compares only the end, so words in front of the building's name don't matter.
        const auto isIt = [&](const Draft::Text& text) { return text.words.ends_with(name); };
        if (std::ranges::any_of(part.texts, isIt)) part.Tell(OneLine(Util::Text(building.Desc)));
    }
}
static void TellPresence(const GUI_GuildAttendWindow& day, PartDraft& part) {
    if (!day.btn_Attend->isEnabled()) part.TellAsGrey(*day.btn_Attend);
}

// The same window offers either a guild or more honour.
static void NameOffer(const GUI_GuildJoinNoticePopup& window, PartDraft& part) {
    Thing* const second = part.Of(*window.btn_Create);
    // An active price means that the window offers a guild, so the button keeps its name. Without
    // it, the offer is honour.
    if (second && !window.lbl_Price->object().active()) second->name = Said("Other ways to more honour");
}

// Rows

// The game shows the colour of a guild's land only as a patch. This gives it a name.
static std::string NameOfLand(int kind) {
    struct Land {
        float untilHue;
        std::string_view name;
    };
    // Must stay sorted by hue, because the first entry whose bound isn't exceeded wins; a hue
    // right on a bound still belongs to that entry. Red stands at both ends, where the circle of
    // hues closes. So 180 falls under 195 and is turquoise, and 340 is red again.
    static constexpr Land kLands[] = {{15, "Red land"},     {45, "Orange land"},     {70, "Yellow land"},
                                      {165, "Green land"},  {195, "Turquoise land"}, {255, "Blue land"},
                                      {330, "Violet land"}, {360, "Red land"}};
    const auto* const row = COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(kind);
    // The hue comes as a part of 1, so 0.5 becomes 180 degrees. Without a row it is 0, which is
    // told as red.
    const float hue = row ? row->ColorHSV().hue * 360 : 0;
    const auto* const land = std::ranges::find_if(kLands, [&](const Land& each) { return hue <= each.untilHue; });
    return Said(land == std::end(kLands) ? kLands[0].name : land->name);
}
static void TellNation(const GUI_GuildNationalityPopup::Block& nation, RowDraft& row) {  // a flag shows the chosen one
    row.isChosen |= *nation.GetItemData() == MyGuild::BaseInfo().Nationality;
}
static void TellColour(const GUI_GuildMarkWindow::Block& mark, RowDraft& row) {
    // Compares pointers to members to learn which part of the mark the row sets. Only the rows for
    // colours get new words; the others keep theirs.
    if (mark.GetItemData()->part == &GUI_GuildMarkWindow::Mark::color)
        row.TellOnly(NameOfLand(mark.GetItemData()->kind));
}
static void TellFestivalRank(const GUI_GuildFestivalWindow::RankBlock& rank, RowDraft& row) {
    if (!rank.GetItemData()->isTaken && !rank.GetItemData()->canTake)
        row.Tell(Said("once the guild is beyond this rank"));
}
static void TellPause(const GUI_GuildFestivalWindow::MissionBlock& mission, RowDraft& row) {
    if (mission.go_Cooldown->active()) row.TellFirst(Said("Another mission comes"));
}
static void TellWork(const SupportWork::Block& member, RowDraft& row) {
    NameHeadquarters(*member.lbl_Level, row);
}
static void TellServed(const SupportOne::Block& member, RowDraft& row) {
    NameHeadquarters(*member.lbl_Level, row);
    if (member.GetItemData()->isServed) row.Tell(Said("has had supplies from you today; you can send more tomorrow"));
}
static void TellRanking(const GuildRankingBlock& member, RowDraft& row) {
    NameHeadquarters(*member.lbl_Level, row);
}
static void TellAlly(const GuildAlliancePage::Block& ally, RowDraft& row) {
    const auto& place = *ally.GetItemData();
    const bool isFree = place.guild.GuildID.IsEmpty();
    // bIsTop tells on which side the place lies: a guild there leads the player's, and any other
    // follows it. The same flag picks the name of the button on a free place.
    if (!isFree) row.Tell(Said(place.bIsTop ? "leads your guild" : "follows your guild"));
    Thing* const add = row.Of(*ally.btn_Add);
    if (add && isFree)
        add->name = Said(place.bIsTop ? "Look for a guild that leads yours" : "Look for a guild that follows yours");
}
static void TellApplication(const GuildAlliancePage::ApplyBlock& asking, RowDraft& row) {
    row.Tell(Said(asking.GetItemData()->isTop ? "wants to lead your guild" : "wants to follow yours"));
}
static void TellBought(const GUI_GuildMarketWindow::Block& goods, RowDraft& row) {
    if (goods.go_Bought->active()) row.Tell(Said("bought"));
}
static void TellRanks(const GUI_GuildRankPermissionPopup::Block& right, RowDraft& row) {
    const auto& [name, lowest, highest] = *right.GetItemData();
    // Counts down with both ends included: with 3 as the lowest and 5 as the highest, it tells
    // ranks 5, 4 and 3. Equal ends give one rank, and a lowest above the highest gives none.
    for (int rank = highest; rank >= lowest; --rank)
        row.Tell(OneLine(MyGuild::GetRankName(static_cast<EnumGuildMemberRank>(rank))));
}
static void TellInvited(const GUI_GuildInvitePopup::Block& player, RowDraft& row) {
    // Asks the guild's list of members, not the row's own item, so somebody who has joined in the
    // meantime is told as such.
    if (MyGuild::GuildMemberContainer().Contains(player.GetItemData()->id)) row.Tell(Said("in your guild by now"));
}
static void TellApplied(const GUI_GuildListWindow::Block& guild, RowDraft& row) {
    if (guild.GetItemData()->hasApplied) row.Tell(Said("it has your letter"));
}

extern const std::vector<WindowTeller> kGuildWindows = {Reads<GUI_GuildWindow>(&TellNews),
                                                        Reads<GUI_GuildPreferencesWindow>(&TellApplications),
                                                        Reads<GUI_GuildRaidPopup>(&TellRaid),
                                                        Reads<GUI_GuildGiftWindow>(&HoldGun),
                                                        Reads<GUI_GuildJoinNoticePopup>(&NameOffer),
                                                        Reads<GUI_GuildAttendWindow>(&TellPresence),
                                                        Reads<GUI_GuildAllianceWindow>(&AddAllies),
                                                        Reads<GUI_GuildCommonPopup>(&TellUse),
                                                        Reads<GUI_GuildFestivalWindow>(&TellLastRank)};
// OnlyTells takes no function, because the heading needs no new words.
extern const std::vector<RowTeller> kGuildRows = {OnlyTells<GuildRankBlock>(),  // a heading above its members
                                                  Reads<GuildRankingBlock>(&TellRanking),
                                                  Reads<SupportWork::Block>(&TellWork),
                                                  Reads<SupportOne::Block>(&TellServed),
                                                  Reads<GUI_GuildNationalityPopup::Block>(&TellNation),
                                                  Reads<GUI_GuildMarkWindow::Block>(&TellColour),
                                                  Reads<GUI_GuildFestivalWindow::RankBlock>(&TellFestivalRank),
                                                  Reads<GUI_GuildFestivalWindow::MissionBlock>(&TellPause),
                                                  Reads<GuildAlliancePage::Block>(&TellAlly),
                                                  Reads<GuildAlliancePage::ApplyBlock>(&TellApplication),
                                                  Reads<GUI_GuildMarketWindow::Block>(&TellBought),
                                                  Reads<GUI_GuildRankPermissionPopup::Block>(&TellRanks),
                                                  Reads<GUI_GuildInvitePopup::Block>(&TellInvited),
                                                  Reads<GUI_GuildListWindow::Block>(&TellApplied)};

}  // namespace game
