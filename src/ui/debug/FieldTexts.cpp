/*
 * Builds texts for developers line by line in a Page, whose text the public functions return.
 * MakeDebugText writes what field objects have in common and then lets AddOneOf find the AddKind
 * that fits the object's real class. The functions for marches look the march up by its ID; the
 * three detail pages share Detail, which writes the heading and the ID and leaves the rest to a
 * function of the page. Nothing is kept between calls, so a caller that wants fresh values has to
 * ask for the whole text again.
 */
#include "ui/debug/FieldTexts.h"

#include "core/text/Format.h"
#include "data/shown/TimeText.h"
#include "model/field/FODCity.h"
#include "model/field/FODGemMine.h"
#include "model/field/FODGuildBuilding.h"
#include "model/field/FODIsle.h"
#include "model/field/FODMonster.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"

namespace game {

// Collects the text of one description. It can be called like a function, so a line of output
// takes one line of code: page("LV : {0}", 5) appends "LV : 5" and a line break.
struct Page {
    std::string text;

    template <class... Values>
    void operator()(std::string_view line, const Values&... values) {
        text += *Format(line, values...) + '\n';
    }
    void Gap() { text += '\n'; }
    // Writes two lines. The name "ID" gives "ID" and "DBID", while "OWN" gives "OWN" and
    // "OWN_DBID". The name becomes part of the format, so it must not contain braces.
    void ID(const std::string& name, const ObjID& id) {
        (*this)(name + " : {0} {1}", id.Category(), id.KIND());
        (*this)(name + (name == "ID" ? "" : "_") + "DBID : {0}", id.DatabaseID());
    }
};

// Objects

static void AddContentID(Page& page, const ObjID& id) {
    page("ContentID : {0} {1}", id.Category<int>(), id.KIND());
}
// The overloads of AddKind are told apart by the class of their second parameter. A new kind needs
// an overload here and a place in the list in MakeDebugText; a listed class that fits no overload
// doesn't compile.
static void AddKind(Page& page, const FODCity& city) {
    page("===FODCity===");
    page("SiegeWarStatus : {0}", city.ScheduleStatus);
    page("[CityProperty]");
    page("SiegeWarStatus : {0}", city.ScheduleStatus);
    page("CityStatus : {0}", city.CityStatus);
    // The line "ContentID" shows the category and kind of SeizeGuildID, not those of the city
    // itself.
    AddContentID(page, city.SeizeGuildID);
    page("GuildID : {0}", city.GuildID);
    page("GuildNick : {0}", city.GuildNick);
    page("GuildName : {0}", city.GuildName);
    page("GuildMark : {0}", city.GuildMark);
    page("SiegeWarCnt : {0}", city.SiegeWarCnt);
}
// A tower gets the same guild lines as a city, but none about the siege.
static void AddKind(Page& page, const FODCityTower& tower) {
    page("===FODCityTower===");
    page("[CityProperty]");
    AddContentID(page, tower.SeizeGuildID);
    page("GuildID : {0}", tower.GuildID);
    page("GuildNick : {0}", tower.GuildNick);
    page("GuildName : {0}", tower.GuildName);
    page("GuildMark : {0}", tower.GuildMark);
}
static void AddKind(Page& page, const FODGuildBuilding& building) {
    page("===FODGuildBuilding===");
    page("GuildBuildingStatus : {0}", building.Status);
    page("SymbolColor : {0}", building.SymbolColor);
    page("DeployedPriority : {0}", building.DeployedPriority);
    page("AreaFunctionOpen : {0}", building.AreaFunctionOpen);
    page("[GuildBuildingProperty]");
    page("GuildID : {0}", building.GuildID);
    page("GuildBuildingStatus : {0}", building.Status);
    page("HP : {0}", building.HP);
    page("HPMAX : {0}", building.HPMAX);
    page("GuildNick : {0}", building.GuildNick);
    page("FieldResourceAmount : {0}", building.FieldResourceAmount);
    page("FieldResourceCollected : {0}", building.FieldResourceCollected);
}
static void AddKind(Page& page, const FODGemMine& mine) {
    page("===FODGemMine===");
    page("GuildNick : {0}", mine.GuildNick);
    page("BuildingHarvestTime : {0}", Util::TimeSpanSecToString(mine.BuildingHarvestTime));
    // This value comes from a call to the mine, not from a stored field like its neighbours.
    page("CurrentHarvestValue : {0}", mine.GetCurrentHarvestValue());
    page("PositionKIND : {0}", mine.PositionKIND);
}
static void AddKind(Page& page, const FODIsleUser& isle) {
    page("===FODIsleUser===");
    page("ImageID : {0}", isle.ImageID);
    page("Nationality : {0}", isle.Nationality);
    page("[IsleUserProperty]");
    page("GuildID : {0}", isle.GuildID);
    page("GuildNick : {0}", isle.GuildNick);
    // The same field as in the line "ImageID" above.
    page("Image : {0}", isle.ImageID);
}
static void AddKind(Page& page, const FODIsleOutpost& outpost) {
    page("===FODIsleOutpost===");
    page("OutpostStatus : {0}", outpost.Status);
    page("[IsleOutpostProperty]");
    page("OutpostStatus : {0}", outpost.Status);
    page("HP : {0}", outpost.HP);
    page("HPMAX : {0}", outpost.HPMAX);
    page("BeginTime : {0}", outpost.TaskBeginTime);
    page("EndTime : {0}", outpost.TaskEndTime);
    page("GuildID : {0}", outpost.GuildID);
    page("GuildNick : {0}", outpost.GuildNick);
    page("ChangeNameTime : {0}", outpost.ChangeTime);
}
static void AddKind(Page& page, const FODIsleResource& resource) {
    page("===FODIsleResource===");
    page("IsleResourceState : {0}", resource.Status);
    page("[IsleResourceProperty]");
    page("FieldResourceAmount : {0}", resource.FieldResourceAmount);
    page("FieldResourceCollected : {0}", resource.FieldResourceCollected);
    // Despite the different title, this is the GuildID of the object.
    page("FieldResourceGuild : {0}", resource.GuildID);
    // The same status as at the top, here turned into its number, which helps when comparing it
    // with raw data.
    page("IsleResourceState : {0}", static_cast<int>(resource.Status));
}
static void AddKind(Page& page, const FODMonster& monster) {
    page("===FODMonster===");
    page("MonsterType : {0}", monster.eMonsterType);
    page("[MonsterProperty]");
}

// Tries the listed classes from left to right and stops at the first that the object belongs to. A
// class derived from another listed one must therefore stand before it, or the base's lines would
// be written instead.
template <class... Kinds>
static void AddOneOf(Page& page, const FieldObjectData& object) {
    // The cast gives null for a wrong class, and then AddKind isn't called. Otherwise the comma
    // makes the result true after the lines are written. For a FODGemMine three casts fail, the
    // fourth writes its lines and the last four aren't tried.
    const auto add = [&](const auto* kind) { return kind && (AddKind(page, *kind), true); };
    // An object of no listed class adds nothing, not even the blank line.
    if ((add(dynamic_cast<const Kinds*>(&object)) || ...)) page.Gap();
}

std::string MakeDebugText(const FieldObjectData& object) {
    Page page;
    page.ID("ID", object.MyObjID);
    page("POS : ({0} . {1})", object.PosX, object.PosY);
    page("Name : {0}", object.Name);
    page("LV : {0}", object.Level);
    page("GuildID : {0}", object.GuildID);
    page.Gap();
    page("[State]");
    // The values of the enum serve as positions from 0 to 31 here, not as masks. Each position
    // that is on gets its own line.
    for (int i = 0; i < 32; ++i) {
        if (object.State.IsIndexedOn(i)) page("{0}", static_cast<FieldObjectState_EnumKIND>(i));
    }
    if (object.State == 0) page("Empty");
    page.Gap();
    page("===FieldObjectData===");
    // Written out because Page::ID would call the second line "OwnerID_DBID".
    page("OwnerID : {0} {1}", object.OwnerID.Category(), object.OwnerID.KIND());
    page("OwnerDBID : {0}", object.OwnerID.DatabaseID());
    page("GuildNick : {0}", object.GuildNick);
    page("HasDetailInfo : {0}", object.HasDetailInfo);
    page("IsExpiredTime : {0}", object.IsExpiredTime());
    page.Gap();
    AddOneOf<FODCity, FODCityTower, FODGuildBuilding, FODGemMine, FODIsleUser, FODIsleOutpost, FODIsleResource,
             FODMonster>(page, object);
    return page.text;
}

// Marches

std::string MakeFieldTaskDebug_Summary(const ObjID& id) {
    Page page;
    // The ID is written before the search, so even the text for an unknown march tells which one
    // was asked for, followed by "NULL".
    page("ID : {0} {1} DBID: {2}", id.Category(), id.KIND(), id.DatabaseID());
    const auto march = Field::FieldTaskContainer().GetData(id);
    if (!march) return page.text + "NULL\n";
    page("({0} . {1})=>({2} . {3})", march->PosX, march->PosY, march->TargetPosX, march->TargetPosY);
    // Makes one piece that ends with a slash; the four pieces then share a single line to keep the
    // summary short.
    const auto place = [](const char* name, const ObjID& at) {
        return *Format("{0}:{1} {2}/", name, at.Category(), at.KIND());
    };
    page("{0}{1}{2}{3}", place("OWN", march->OwnerID), place("ATK", march->AttackerID), place("DEF", march->DefenderID),
         place("FINAL", march->FinalTargetID));
    page("KIND:{0}/RALLY:{1}", march->FieldTaskKind(), march->FieldTaskRallyType);
    page("ST:{0}/OLDST:{1}", march->FieldTaskState, march->OldFieldTaskState);
    return page.text;
}

// The frame of all detail pages. The function add runs only if the march was found, so it can rely
// on its reference. Like the summary, the page names the ID even if there is no march.
template <class Add>
static std::string Detail(const char* title, const ObjID& id, const Add& add) {
    Page page;
    page(title);
    page.Gap();
    page("ID : {0} {1}", id.Category(), id.KIND());
    page("DBID: {0}", id.DatabaseID());
    page.Gap();
    const auto march = Field::FieldTaskContainer().GetData(id);
    // Both branches must have the type void for this expression to compile, so add may not return
    // a value.
    march ? add(page, *march) : page("NULL");
    return page.text;
}

// Each section keeps its heading even when it has no content; "none" then shows that the list or
// the record was empty and wasn't just left out.
static void AddDefault(Page& page, const FieldTaskObj& march) {
    page("POS : ({0} . {1})", march.PosX, march.PosY);
    page("TARGET_POS : ({0} . {1})", march.TargetPosX, march.TargetPosY);
    page.Gap();
    page.ID("OWN", march.OwnerID);
    page.ID("ATK", march.AttackerID);
    page.ID("DEF", march.DefenderID);
    page.ID("FINAL", march.FinalTargetID);
    page("KIND : {0}", march.FieldTaskKind());
    page("RALLY : {0}", march.FieldTaskRallyType);
    page("STATE : {0}", march.FieldTaskState);
    page("STATE_OLD : {0}", march.OldFieldTaskState);
    page("ENGAGE_STATE : {0}", march.EngageState);
    page("RALLY_AUTOSTART : {0}", march.RallyAutoStart);
    page.Gap();
    page("BEGIN_TIME : {0}", march.BeginTime);
    page("END_TIME : {0}", march.EndTime);
    page("DURATION : {0}", march.Duration());
    page.Gap();
    page("[PATH]");
    // The index starts at 0, so a path of three points ends with "[2]".
    for (std::size_t i = 0; i < march.Paths.size(); ++i) {
        page("[{0}] ({1} . {2})", i, march.Paths[i].x, march.Paths[i].y);
    }
    if (march.Paths.empty()) page("none");
    page("[AttkSquads]");
    for (const auto& squad : march.AttkSquads) {
        page("[Hero:{0}] {1} {2} = {3}", squad.hero, squad.category, squad.kind, squad.cnt);
    }
    if (march.AttkSquads.empty()) page("none");
    page("[ResourceInfo]");
    if (march.ResourceInfo.IsEmpty()) {
        page("none");
    } else {
        page("ResourceType : {0}", march.ResourceInfo.eResourceType);
        page("Amount : {0}", march.ResourceInfo.ResourceAmount);
    }
    page("[BattleResultInfo]");
    page("WinSide : {0}", march.WinSide);
    page("[IsleMoveInfo]");
    page("IsleSkin : {0}", march.IsleSkin);
    // Fetched once for the three lines below. They are written for marches of every kind, with no
    // check whether a monster is involved.
    const FieldTaskMonsterInfo monster = march.MonsterInfo();
    page("[MonsterInfo]");
    page("Level : {0}", monster.Level);
    page("IsEngageable : {0}", monster.IsEngageable);
    page("MonsterKillGrade : {0}", monster.MonsterKillGrade);
    page("[TransportInfo]");
    // This leaves the function, so the transport section has to stay the last one. Anything added
    // below it would be missing for marches without a transport.
    if (march.TransportInfo.IsEmpty()) return page("none");
    page("GuildID : {0}", march.TransportInfo.GuildID);
    page("assets:");
    for (const ObjID& asset : march.TransportInfo.Assets) page("{0}", asset);
}

// The prefix is glued to the title: "Defender" gives "DefenderName", and an empty one gives
// "Name". It ends up in the format, so it must be free of braces.
static void AddPlayer(Page& page, const std::string& whose, const FieldTaskSide& side) {
    page(whose + "Name : {0}", side.Name);
    page(whose + "GuildNick : {0}", side.GuildNick);
    page(whose + "Level : {0}", side.Level);
}
// Separate from AddPlayer because the rally page uses a different prefix for each half. It closes
// the block with a blank line, so callers don't add one.
static void AddNumbers(Page& page, const std::string& whose, const FieldTaskSide& side) {
    page(whose + "GuildContentID : {0}", side.GuildID.ContentID());
    page(whose + "GuildDBID : {0}", side.GuildID.DatabaseID());
    page(whose + "ImageID : {0}", side.ImageID);
    page(whose + "BattlePower : {0}", side.BattlePower);
    page.Gap();
}
static void AddSide(Page& page, const std::string& whose, const FieldTaskSide& side) {
    AddPlayer(page, whose, side);
    AddNumbers(page, whose, side);
}
static void AddRally(Page& page, const FieldTaskObj& march) {
    const FieldTaskRallyInfo& rally = march.RallyInfo;
    page("[RallyInfo]");
    page.ID("LeaderID", rally.LeaderID);
    page.ID("LeaderFT", rally.LeaderFieldTaskID);
    // The leader's name, guild and level are those of the march's attacker; RallyInfo supplies
    // just the two IDs above and the numbers and members below.
    AddPlayer(page, "Leader", march.Attacker);
    AddNumbers(page, "", march.Attacker);  // the texts of these lines don't begin with "Leader"
    AddSide(page, "Defender", march.Defender);
    page("SquadCount : {0}", rally.SquadCount);
    page("SquadCapacity : {0}", rally.SquadCapacity);
    page.Gap();
    // Ends the page early, so the list of members must remain the last section.
    if (rally.MemberIds.empty()) return page("MemberIds Empty");
    page("MemberIds.Count : {0}", rally.MemberIds.size());
    for (const ObjID& member : rally.MemberIds) {
        page("ID : {0} {1} // {2}", member.Category(), member.KIND(), member.DatabaseID());
    }
}

std::string MakeFieldTaskDebug_Detail_Default(const ObjID& id) {
    return Detail("PAGE 1: Default", id, AddDefault);
}
std::string MakeFieldTaskDebug_Detail_Rally(const ObjID& id) {
    return Detail("PAGE 2: Rally", id, AddRally);
}
// The attacker's lines have no prefix here; only the defender's are marked.
std::string MakeFieldTaskDebug_Detail_UserInfo(const ObjID& id) {
    return Detail("PAGE 3: UserInfo", id, [](Page& page, const FieldTaskObj& march) {
        page("[UserInfo]");
        AddSide(page, "", march.Attacker);
        AddSide(page, "Defender", march.Defender);
    });
}

}  // namespace game
