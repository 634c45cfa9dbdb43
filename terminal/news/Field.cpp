/*
 * Tells what happens around the player on the field map: how his marches go, who attacks him or
 * his guild, what his radar and his hideouts show, and where his base stands. Each class compares
 * the present state with what it saw or told before. All but RadarNews first ask HasData(),
 * because a lost connection would otherwise look as if marches and hideouts had vanished. The
 * functions before the classes make the sentences, and for marches the sentence is also the
 * remembered state: WayOf() writes it, and EndOf() reads from it what kind of march has ended.
 */
#include "model/field/Field.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <optional>
#include <set>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/BattleLists.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/field/RaderSearchContainer.h"
#include "terminal/Screen.h"
#include "terminal/news/News.h"
#include "terminal/words/PlainWords.h"
#include "terminal/words/Said.h"

namespace game {

// EndOf() knows a march by these beginnings, so each sentence about supplies or scouts in WayOf()
// has to start with them. kToStay is compared as a whole.
static constexpr std::string_view kSupplies = "Your supplies", kScouts = "Your scouts";
static constexpr std::string_view kToStay = "Your squads go there, and stay until you call them home.";
// The result stays in English, so that it can be compared; MarchNews passes it to Said() only when
// it tells it.
static std::string WayOf(const FieldTaskObj& march) {  // in English
    using enum EnumFieldTaskState;
    struct Way {
        EnumFieldTaskState state;
        // Empty means that there is no sentence for this kind of march in this state, and the
        // general one at the end of WayOf() is used.
        std::string_view ofSquads, ofSupplies = "", ofScouts = "";
    };
    static constexpr Way kWays[] = {
        {GoToTarget, "Your squads are on their way.", "Your supplies are on their way.",
         "Your scouts are on their way."},
        {GoToRallyPoint, "Your squads go where the joint attack gathers."},
        {WaitRally, "Your squads wait for a joint attack."},
        {CollectResource, "Your squads gather."},
        {BattleStartWait, "Your squads are there, and fight."},  // also after a lost connection
        {BattleThreadWait, "Your squads are there, and fight."},
        {Scout, "Your squads scout.", "", "Your scouts look around."},
        {CityWait, "Your squads stand guard there until the siege ends, or you call them home."},
        {Construct, "Your squads build."},
        {InvaderWait, "Your squads wait for the invasion."},
        {ComebackHome, "Your squads come home.", "Your supplies come home.", "Your scouts come home."}};
    // This has to come before the search in the table, where GoToTarget would give the sentence
    // for squads that are only on their way.
    if (march.FieldTaskKind() == EnumFieldTaskKind::SquadSupport && march.IsGotoTarget()) return std::string(kToStay);
    const bool isTransport = march.FieldTaskKind() == EnumFieldTaskKind::Transport;
    const bool isScout = march.FieldTaskKind() == EnumFieldTaskKind::Scout;
    const auto* const known = std::ranges::find(kWays, march.FieldTaskState, &Way::state);
    const std::string_view way = known == std::end(kWays) ? ""
                                 : isTransport            ? known->ofSupplies
                                 : isScout                ? known->ofScouts
                                                          : known->ofSquads;
    const std::string_view who = isTransport ? kSupplies : isScout ? kScouts : "Your squads";
    // The general sentence begins with who marches, too, so EndOf() still recognizes supplies and
    // scouts by it.
    return way.empty() ? *Format("{0}: {1}.", who, PlainWords(EnumText(march.FieldTaskState))) : std::string(way);
}
// In the base, the game itself greets the hero who leads the squads home. This is its greeting.
static std::string GreetingOf(std::int32_t hero) {
    // Without a row for the hero there is no greeting to look for, and MarchNews tells the return
    // itself.
    const auto* const row = COMMON_HERO_INFO::Instance().GetDEFAULT(hero);
    return row ? OneLine(Util::TextFormat("COMMON_UI_NUDGE_RETURN", Util::Text(row->Name))) : "";
}
static std::set<std::string> MembersAt(const FieldTaskObj& march) {  // players who have arrived at his joint attack
    std::set<std::string> members;
    if (!march.IsRallyLeader()) return members;
    for (const auto& member : Field::FieldTaskContainer().GetDataByRallyLeaderTaskID(march.MyObjID)) {
        // The list also holds the leader's own march, and those of members who are still on their
        // way to him.
        const bool hasCome = member->MyObjID != march.MyObjID && !member->IsGotoRallyPointTarget();
        if (hasCome) members.insert(OneLine(member->Attacker.Name));
    }
    return members;
}
class MarchNews final : public News {  // the player's own marches
public:
    void Update(const Listener& player) override {
        // The old marches are kept meanwhile. When the data is back, those that still go on in the
        // same way are not told again.
        if (!HasData()) return;
        if (std::exchange(m_player, User::ObjID()) != User::ObjID())
            m_marches.clear();  // another commander has his own
        std::map<std::string, March> marches;
        for (const auto& march : Field::FieldTaskContainer().GetMyData())
            marches[march->MyObjID.ToString()] = {WayOf(*march), march->MainHero, MembersAt(*march)};
        for (const auto& [id, march] : marches) {
            const auto before = m_marches.find(id);
            for (const std::string& member : march.members) {
                // Members who are already there when a march is first seen are not told, only
                // those who come later.
                if (before != m_marches.end() && !before->second.members.contains(member))
                    player.tell(*Format(Said("{0} has joined your joint attack."), member));
            }
            // States with the same sentence count as one: from BattleStartWait to BattleThreadWait
            // nothing is told.
            if (before == m_marches.end() || before->second.way != march.way) player.tell(Said(march.way));
        }
        for (const auto& [id, march] : m_marches) {
            // A march that is gone has ended. The player hears of it here unless the game's own
            // greeting is on the screen, so that he doesn't hear it twice.
            if (!marches.contains(id) && !player.Reads(GreetingOf(march.hero))) player.tell(Said(EndOf(march.way)));
        }
        // Only now, as both loops above need the marches of the last look.
        m_marches = std::move(marches);
    }

private:
    struct March {
        std::string way;
        std::int32_t hero = 0;  // the hero who leads it
        std::set<std::string> members;
    };
    // The march itself is gone by now, so its last sentence has to show what it was.
    static std::string_view EndOf(std::string_view way) {
        return way.starts_with(kSupplies) ? "Your supplies have arrived."
               : way.starts_with(kScouts) ? "Your scouts are back."
               : way == kToStay           ? "Your squads are there."
                                          : "Your squads are back.";
    }
    ObjID m_player;
    std::map<std::string, March> m_marches;  // his, by march id
};

struct Attack {
    UserBattle list;
    // {0} is the attacker's name, {1} the time until he arrives. A text may leave out either, as
    // those about invaders leave out the name.
    std::string_view comes, gathers;
};
// The lists are read in this order, and share m_told: a march that stands in two of them is told
// with the text of the first.
static constexpr Attack kAttacks[] = {
    {UserBattle::AttackToMe, "{0} marches against you, and is there in {1}.",
     "{0} gathers others for a joint attack on you."},
    {UserBattle::AttackToGuildBuilding, "{0} marches against a building of your guild, and is there in {1}.",
     "{0} gathers others for a joint attack on a building of your guild."},
    {UserBattle::InvaderEvent, "Invaders march against you, and are there in {1}.", "Invaders gather to attack you."}};
class AttackNews final : public News {  // the game lights up the edge of the screen, and sounds an alarm
public:
    void Update(const Listener& player) override {
        if (!HasData()) return;
        // Forgets marches that no longer exist, so that the set doesn't grow without end.
        std::erase_if(m_told, [](const auto& it) { return !Field::FieldTaskContainer().Contains(it.first); });
        // Nothing is marked as told here, so an attack that is still on its way is told once the
        // window is open.
        if (!Windows::IsOpen("GUI_AlertBgScreen")) return;  // for example while the player watches a battle
        for (const auto& [list, comes, gathers] : kAttacks) {
            for (const auto& march : Util::GetUserBattleList(list)) {
                const bool isComing = march->IsGotoTarget();
                // The same march can be told twice: as (id, false) while it gathers, and as (id,
                // true) when it sets out. One that already fights is skipped before it is marked.
                if (march->IsBattleState() || !m_told.emplace(march->MyObjID, isComing).second) continue;
                player.tell(*Format(Said(isComing ? comes : gathers), OneLine(march->Attacker.Name),
                                    Util::GameTimeSpanToDigitalString(march->EndTime)));
            }
        }
    }

private:
    std::set<std::pair<ObjID, bool>> m_told;  // marches, and whether the player knows that they are on their way
};

static std::string Found(const ObjID& id, const FieldCell& cell) {
    const auto far = std::hypot(cell.x - User::Instance().PosX, cell.y - User::Instance().PosY);
    // The distance is a straight line, cut to whole numbers: 3 cells across and 5 down make 5.83,
    // told as 5.
    return *Format(Said("Your radar has found {0}, {1} km from your base."), NameOnField(id), static_cast<int>(far));
}
class RadarNews final : public News {  // the game only moves the view to what the radar has found
public:
    void Update(const Listener& player) override {
        const auto& radar = User::RaderSearchContainer();
        const ObjID found = radar.nowSearching ? radar.popDataForBattleReady.targetID : ObjID();
        if (found == m_found) return;
        const auto object = Field::FieldObjectContainer().GetData(found);
        // Returns before m_found is set, so each update tries again until the player is at home
        // and the object is there.
        if (!found.IsEmpty() && (!player.isAtHome || !object)) return;  // the object comes with the map
        m_found = found;
        // Only the end of a search comes here without an object. As m_found is empty then, the
        // same target is told again if a later search finds it.
        if (!object) return;
        // The orders for an Empire monster open by themselves.
        const bool opens = found.Category() == EnumCategory::Monster &&
                           COMMON_MONSTER_INFO::Instance().IsEmpire(static_cast<std::int64_t>(found.KIND()));
        player.tell(Found(found, object->Cell()) + (opens ? "" : " " + Said("Touch it to go there.")));
    }

private:
    ObjID m_found;
};
class HideoutNews final : public News {  // a hideout stands on the map for this player alone
public:
    void Update(const Listener& player) override {
        // After this, the first look only learns which hideouts there are, and tells none of them
        // as new.
        if (!HasData()) return m_hideouts.reset();
        // Built anew each time, so a hideout that has gone drops out, and is told if it comes
        // back.
        std::set<ObjID> known;
        for (const auto& [id, hideout] : User::PrivatePawnContainer().Repository()) {
            known.insert(hideout->MyObjID);
            if (m_hideouts && !m_hideouts->contains(hideout->MyObjID))
                player.tell(Found(hideout->MyObjID, {hideout->PosX, hideout->PosY}));
        }
        m_hideouts = std::move(known);
    }

private:
    std::optional<std::set<ObjID>> m_hideouts;  // none: not known yet
};

class PlaceNews final : public News {  // when the base has moved, the map only shows other distances
public:
    void Update(const Listener& player) override {
        if (!HasData()) return m_place.reset();
        const std::string place = Util::GetTextPosition(User::Instance().PosX, User::Instance().PosY);
        // The first look compares the place with itself, and stays silent.
        if (std::exchange(m_place, place).value_or(place) != place)
            player.tell(*Format(Said("Your base stands at {0} now."), OneLine(place)));
    }

private:
    std::optional<std::string> m_place;
};

// AllNews() makes one object for each entry, in this order; a class that isn't listed never runs.
extern const std::vector<NewsMaker> kFieldNews = {Make<MarchNews>, Make<AttackNews>, Make<RadarNews>, Make<HideoutNews>,
                                                  Make<PlaceNews>};

}  // namespace game
