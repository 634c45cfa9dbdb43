#include <algorithm>
#include <cctype>
#include <set>

#include "core/jobs/Held.h"
#include "core/text/Format.h"
#include "core/text/Text.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_FESTIVAL_INFO.h"
#include "data/tables/COMMON_GUILD_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "terminal/windows/Reading.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"
#include "ui/guild/GUI_GuildAllianceWindow.h"
#include "ui/guild/GUI_GuildAttendWindow.h"
#include "ui/guild/GUI_GuildCommonPopup.h"
#include "ui/guild/GUI_GuildFestivalWindow.h"
#include "ui/guild/GUI_GuildGiftWindow.h"
#include "ui/guild/GUI_GuildInvitePopup.h"
#include "ui/guild/GUI_GuildJoinNoticePopup.h"
#include "ui/guild/GUI_GuildListWindow.h"
#include "ui/guild/GUI_GuildMarkWindow.h"
#include "ui/guild/GUI_GuildMarketWindow.h"
#include "ui/guild/GUI_GuildNationalityPopup.h"
#include "ui/guild/GUI_GuildRankPermissionPopup.h"
#include "ui/guild/GuildAlliancePage.h"
#include "ui/guild/SupportPages.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/GUIScene.h"
#include "world/alliances/GuildAllianceManager.h"
#include "world/battle/ExploreStage.h"

namespace game {

// Beyond the last rank there is none, but its own reward still takes points.
static void TellLastRank(SeenPart& part) {
    const int rank = MyGuild::GuildFestivalContainer().State().rank;
    const int last = COMMON_GUILD_FESTIVAL_INFO::Instance().GetMaxRank();
    const std::string next = Said("The next rank:"), points = Said("For the next rank:");
    if (rank < last) return;
    std::erase_if(part.texts, [&](const std::string& text) {
        return text.starts_with(next) || (rank > last && text.starts_with(points));
    });
    for (std::string& text : part.texts) {
        if (text.starts_with(points)) text.replace(0, points.size(), Said("The last rank, for its reward:"));
        if (rank > last && text == *Format(Said("Guild rank {0}"), rank))
            text = Said("Your guild has passed all ranks.");
    }
}

// The gun at the guild's gift box fires as long as its button is held. What is typed by then waits until the server
// has counted the hits.
static Routine FireAll(Ref<const GUI_GuildGiftWindow> window) {
    const Held held{Hold::Touches};
    window->btn_Fire->onPress();
    while (window && window->IsFiring()) co_await seconds(0.1);
    co_await seconds(0.3);  // the server counts them
}
static void HoldGun(const GUI_GuildGiftWindow& window, SeenPart& part) {
    for (Thing& thing : part.things) {
        if (thing.ownName != window.btn_Fire->object().name) continue;
        thing.touch = [window = Ref(window)] {
            if (window) window->btn_Fire->run(FireAll(window));
            return bool(window);
        };
    }
}
static std::string FreePlace(const GuildAlliance::Place& place) {  // "" where a touch does nothing
    const auto* const window = GUIScene::Instance()->GetDisplay<GUI_GuildAllianceWindow>();
    if (!MyGuild::Exists()) return {};  // only allies fill it
    if (!window || !window->SeeksGuildAbove())
        return Said("a free place for an ally (touch it for the settings of your guild, which fill it)");
    const GuildData* const above = place.object().getAbove<GuildAlliance>()->Above(place);
    if (!above || above->GuildID == User::Instance().GuildID) return {};  // nobody leads himself
    if (above->AllianceID != 0 && above->AllianceID == MyGuild::BaseInfo().AllianceID) return {};
    return *Format(Said("a free place below {0} (touch it to ask them to lead your guild)"), above->NickName);
}

// On the map of alliances each guild is touched, and where one could be. A row of the list only looks for its guild
// there, which takes one touch here.
static void AddAllies(SeenPart& part) {
    const SceneObject* const map = findObject("/@AllianceList");
    if (!map) return;
    std::vector<ObjID> listed;
    std::set<std::string> freePlaces;  // of those that lead to the same one is enough
    const auto places = map->getAll<GuildAlliance::Place>();
    for (SeenRow& row : part.rows) {
        for (Thing& thing : row.things) {
            const auto* const block = thing.object->get<GUI_GuildAllianceWindow::Block>();
            if (!block || !thing.ownName.starts_with("m_sheet_Guilds")) continue;
            const ObjID guild = block->GetItemData()->guild.MyObjID;
            const auto place =
                std::ranges::find(places, guild, [](const auto* each) { return ObjID(each->guild.GuildID); });
            if (place == places.end()) continue;  // it stands elsewhere
            listed.push_back(guild);
            thing.ownName = "listedGuild" + std::to_string(listed.size());
            thing.touch = [it = Ref<GuildAlliance::Place>(*place)] {
                if (it) GuildAllianceManager::Choose(*it);
                return bool(it);
            };
        }
    }
    for (GuildAlliance::Place* const place : places) {
        const bool isFree = place->guild.GuildID.IsEmpty();
        const std::string name = isFree ? FreePlace(*place) : OneLine(place->m_lbl_Name->text);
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

// Only the list of what the guild may build tells what each is for.
static void TellUse(SeenPart& part) {
    for (const auto& building : COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT()) {
        const std::string name = OneLine(Util::Text(building.Name)), use = OneLine(Util::Text(building.Desc));
        const auto isIt = [&](const std::string& text) { return text.ends_with(name); };
        if (!use.empty() && std::ranges::any_of(part.texts, isIt)) part.texts.push_back(use);
    }
}
static void TellPresence(const GUI_GuildAttendWindow& day, SeenPart& part) {
    if (!day.btn_Attend->isEnabled()) TellAsGrey(*day.btn_Attend, part);
}

// The same window offers a guild and honour.
static void NameOffer(const GUI_GuildJoinNoticePopup& window, SeenPart& part) {
    for (Thing& thing : part.things) {
        const bool isSecond = thing.object == &window.btn_Create->object();
        if (isSecond && !window.lbl_Price->object().active()) thing.name = Said("Other ways to more honour");
    }
}

// Rows

// A guild's land is only a patch of its colour.
static std::string NameOfLand(int kind) {
    struct Land {
        float untilHue;
        std::string_view name;
    };
    static constexpr Land kLands[] = {{15, "Red land"},     {45, "Orange land"},     {70, "Yellow land"},
                                      {165, "Green land"},  {195, "Turquoise land"}, {255, "Blue land"},
                                      {330, "Violet land"}, {360, "Red land"}};
    const auto* const row = COMMON_GUILD_INFO::Instance().GetSYMBOLCOLOR(kind);
    const float hue = row ? row->ColorHSV().hue * 360 : 0;
    const auto* const land = std::ranges::find_if(kLands, [&](const Land& each) { return hue <= each.untilHue; });
    return Said(land == std::end(kLands) ? kLands[0].name : land->name);
}
static void TellNation(const GUI_GuildNationalityPopup::Block& nation, RowMarks& marks) {  // a flag shows it
    marks.isChosen |= *nation.GetItemData() == MyGuild::BaseInfo().Nationality;
}
static void TellColour(const GUI_GuildMarkWindow::Block& mark, SeenRow& row) {
    if (mark.GetItemData()->part == &GUI_GuildMarkWindow::Mark::color) row.text = NameOfLand(mark.GetItemData()->kind);
}
static void TellFestivalRank(const GUI_GuildFestivalWindow::RankBlock& rank, SeenRow& row) {
    if (!rank.GetItemData()->isTaken && !rank.GetItemData()->canTake)
        Append(row.text, Said("once the guild is beyond this rank"), " | ");
}
static void TellPause(const GUI_GuildFestivalWindow::MissionBlock& mission, SeenRow& row) {
    if (mission.go_Cooldown->active()) row.text = Said("Another mission comes") + " | " + row.text;
}
static void TellServed(const SupportOne::Block& member, SeenRow& row) {
    if (member.GetItemData()->isServed)
        Append(row.text, Said("has had supplies from you today; you can send more tomorrow"), " | ");
}
static void TellAlly(const GuildAlliancePage::Block& ally, SeenRow& row) {
    const auto& place = *ally.GetItemData();
    const bool isFree = place.guild.GuildID.IsEmpty();
    if (!isFree) Append(row.text, Said(place.bIsTop ? "leads your guild" : "follows your guild"), " | ");
    for (Thing& thing : row.things) {
        if (isFree && thing.object == &ally.btn_Add->object())
            thing.name =
                Said(place.bIsTop ? "Look for a guild that leads yours" : "Look for a guild that follows yours");
    }
}
static void TellApplication(const GuildAlliancePage::ApplyBlock& asking, SeenRow& row) {
    Append(row.text, Said(asking.GetItemData()->isTop ? "wants to lead your guild" : "wants to follow yours"), " | ");
}
static void TellBought(const GUI_GuildMarketWindow::Block& goods, SeenRow& row) {
    if (goods.go_Bought->active()) Append(row.text, Said("bought"), " | ");
}
static void TellRanks(const GUI_GuildRankPermissionPopup::Block& right, SeenRow& row) {
    const auto& [name, lowest, highest] = *right.GetItemData();
    for (int rank = highest; rank >= lowest; --rank)
        Append(row.text, OneLine(MyGuild::GetRankName(static_cast<EnumGuildMemberRank>(rank))), " | ");
}
static void TellInvited(const GUI_GuildInvitePopup::Block& player, SeenRow& row) {
    if (MyGuild::GuildMemberContainer().Contains(player.GetItemData()->id))
        Append(row.text, Said("in your guild by now"), " | ");
}
static void TellApplied(const GUI_GuildListWindow::Block& guild, SeenRow& row) {
    if (guild.GetItemData()->hasApplied) Append(row.text, Said("it has your letter"), " | ");
}

extern const std::vector<RowTeller> kGuildRows = {Marks<GUI_GuildNationalityPopup::Block>(&TellNation),
                                                  Reads<GUI_GuildMarkWindow::Block>(&TellColour),
                                                  Reads<GUI_GuildFestivalWindow::RankBlock>(&TellFestivalRank),
                                                  Reads<GUI_GuildFestivalWindow::MissionBlock>(&TellPause),
                                                  Reads<SupportOne::Block>(&TellServed),
                                                  Reads<GuildAlliancePage::Block>(&TellAlly),
                                                  Reads<GuildAlliancePage::ApplyBlock>(&TellApplication),
                                                  Reads<GUI_GuildMarketWindow::Block>(&TellBought),
                                                  Reads<GUI_GuildRankPermissionPopup::Block>(&TellRanks),
                                                  Reads<GUI_GuildInvitePopup::Block>(&TellInvited),
                                                  Reads<GUI_GuildListWindow::Block>(&TellApplied)};

extern const std::vector<WindowTeller> kGuildWindows = {
    Reads<GUI_GuildGiftWindow>(&HoldGun),
    Reads<GUI_GuildJoinNoticePopup>(&NameOffer),
    Reads<GUI_GuildAttendWindow>(&TellPresence),
    Reads<GUI_GuildAllianceWindow>([](const GUI_GuildAllianceWindow&, SeenPart& part) { AddAllies(part); }),
    Reads<GUI_GuildCommonPopup>([](const GUI_GuildCommonPopup&, SeenPart& part) { TellUse(part); }),
    Reads<GUI_GuildFestivalWindow>([](const GUI_GuildFestivalWindow&, SeenPart& part) { TellLastRank(part); })};

}  // namespace game
