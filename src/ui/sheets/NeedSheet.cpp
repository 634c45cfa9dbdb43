/*
 * Builds the rows that tell what an upgrade takes, puts them in order, draws them, and takes the
 * player to where he can get what is lacking. The NeedOf and HeldOf functions turn a content id
 * into a plain Need, reading the player's levels and stocks at that moment, so a row does not
 * follow later changes until it is built again. NeedSheet::Show sorts the rows and hands them to
 * the sheet, where NeedBlock derives colours, check mark, arrow and button from the flags alone.
 * Touches come back through the listeners set in Bind and end in Lead, which picks a route by the
 * category of the row's id.
 */
#include "ui/sheets/NeedSheet.h"

#include "core/content/Defines.h"
#include "core/content/ObjIDAnalyzer.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LevelPlate.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/InventoryContainer.h"
#include "model/player/ExLV.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/controls/RequirementNavigation.h"
#include "ui/controls/ResourceLack.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static int HighestLevel(std::uint64_t kind) {
    return User::BuildingContainer().GetBuildingHighestLevel(static_cast<eBuildingKind>(kind));
}
static std::int64_t HeldResource(const ObjID& resource) {
    return User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(resource.KIND()));
}

// The row for each kind of requirement

std::string GradeText(const Util::HeroStep& step) {
    // Grades above this one are counted from it in the texts: if it were 5, a whole grade 7 would
    // be shown as 2.
    const std::int32_t usual = COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_LEVEL;
    const bool isWhole = step.Piece == COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE;
    const std::string limit = "BASE_HERO_UPGRADE_LIMIT_BREAK_REQUIREMENT_01";
    if (!Util::IsHeroLimitGrade(step.Grade, step.Piece)) {
        return isWhole ? Util::TextFormat("BASE_HERO_UPGRADE_REQUIREMENT_01", step.Grade)
                       : Util::TextFormat("BASE_HERO_UPGRADE_REQUIREMENT_02", step.Grade, step.Piece);
    }
    // No whole grade above the usual one is reached yet, so the text names only the piece and
    // leaves out a count of 0.
    if (step.Grade == usual) return Util::TextFormat(limit + "_02", step.Piece);
    return isWhole ? Util::TextFormat(limit, step.Grade - usual)
                   : Util::TextFormat(limit + "_01", step.Grade - usual, step.Piece);
}

// Without a hero the row stays unmet with 0 held. `held` is only the grade, without its piece, so
// `met` comes from VerifyRequirement and must not be worked out as held >= needed.
static void AskGrade(Need& need, const HeroObj* hero) {
    // AwakenEx packs grade and piece into one value, which ExLV takes apart. Awaken carries the
    // grade alone and stands for the whole grade.
    const bool hasPiece = need.id.Category() == EnumCategory::AwakenEx;
    const Util::HeroStep step =
        hasPiece ? Util::HeroStep{ExLV::GetLV(need.needed), ExLV::GetSubLV(need.needed)}
                 : Util::HeroStep{static_cast<std::int32_t>(need.needed), COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE};
    need.held = hero ? hero->GradeLevel : 0;
    need.met = hero && Util::VerifyRequirement(need.id, hero->MyObjID);
    need.name = GradeText(step);
    // Covers a grade for which GradeText yields no text, so that the row still has a name.
    if (need.name.empty()) need.name = Util::WholeAmount(need.needed) + Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_04");
}

// Every skill that the step requires must have reached the highest level that the step before it allows.
static void AskSkills(Need& need, const HeroObj* hero, const Util::HeroStep& step) {
    // The skills come from the row of `step` and their cap from the row of the step before it. The
    // single skill that was passed to NeedOf is not looked at, so each skill requirement of a step
    // yields the same totals.
    const auto& heroes = COMMON_HERO_INFO::Instance();
    const Util::HeroStep before = hero ? Util::GetHeroGrade(hero->Kind(), step, true) : step;
    const auto* const row = hero ? heroes.GetGRADE(hero->Kind(), step.Grade, step.Piece) : nullptr;
    const auto* const last = hero ? heroes.GetGRADE(hero->Kind(), before.Grade, before.Piece) : nullptr;
    // Without a hero, an earlier step or either table row there is no cap to compare with. The row
    // then stays unmet and nameless.
    if (before == step || !row || !last) return;
    // NeedOf has already put the requirement's own value here. It has to go before the caps are
    // summed up.
    need.needed = 0;
    for (const ObjID& skill : row->Requirements) {
        if (skill.Category() != EnumCategory::HeroSkill) continue;
        need.held += hero->GetSkillEnhance(skill);
        // The cap is added once for each required skill. Three skills with a cap of 5 need 15; at
        // levels 5, 5 and 4 the player holds 14, and the row is unmet.
        need.needed += last->MaxSkillLevel;
    }
    need.met = need.held >= need.needed;
    need.name = Util::Text("BASE_HERO_UPGRADE_LIMIT_BREAK_REQUIREMENT_02");
    need.amount = std::to_string(need.held) + "/ " + std::to_string(need.needed);
    // The row stands for all the required skills together, so it takes the picture of kind 0
    // instead of that of one skill.
    need.icon = ObjID(EnumCategory::HeroSkill, 0);
}

// Each case fills in what is held, whether it is met and the name; `passes` is set once at the
// end, because nothing makes up for a missing requirement. Setting `level` moves the name to the
// label beside the level plate. A kind without a table row keeps an empty name but is still
// judged.
Need NeedOf(const ObjID& requirement, const HeroObj* hero, const Util::HeroStep& step) {
    Need need{.id = requirement, .icon = requirement, .needed = ObjIDAnalyzer::GetRequirementValue(requirement)};
    switch (requirement.Category()) {
        case EnumCategory::Building:
            need.held = HighestLevel(requirement.KIND());
            need.met = Util::VerifyRequirement(requirement);
            need.level = need.needed;
            need.name = Util::GetNameFrom(requirement);
            break;
        case EnumCategory::Lab: {
            const auto kind = static_cast<std::int32_t>(requirement.KIND());
            const auto* const research = COMMON_LAB_INFO::Instance().GetDEFAULT(kind);
            need.held = User::LabContainer().GetLevel(kind);
            need.met = Util::VerifyRequirement(requirement);
            need.level = need.needed;
            if (research) need.name = Util::Text(research->Name);
            break;
        }
        case EnumCategory::GuildLab: {
            const auto kind = static_cast<std::int64_t>(requirement.KIND());
            const auto* const research = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(kind);
            const auto learned = MyGuild::GuildResearchContainer().GetDataByKIND(kind);
            // A research for which the guild has no data counts as level 0.
            need.held = learned ? learned->LV : 0;
            need.met = Util::VerifyRequirement(requirement);
            need.level = need.needed;
            if (research) need.name = Util::Text(research->Name);
            break;
        }
        case EnumCategory::Awaken:
        case EnumCategory::AwakenEx:
            AskGrade(need, hero);
            break;
        case EnumCategory::HeroSkill:
            AskSkills(need, hero, step);
            break;
        case EnumCategory::Hero:
            need.held = hero ? hero->Level : 0;
            need.met = hero && Util::VerifyRequirement(requirement, hero->MyObjID);
            need.level = need.needed;
            need.name = Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_06");
            // The requirement's own id stays in `id`, while the picture becomes that of the hero
            // who has to reach the level.
            if (hero) need.icon = ObjID(EnumCategory::Hero, hero->Kind());
            break;
        default:
            // Anything else is taken as a cost at full price. Returning here keeps the `passes`
            // that NeedOfCost has set.
            return NeedOfCost(requirement);
    }
    need.passes = need.met;
    return need;
}

// A resource shows its amounts in `name`, while an item shows its name there and the amounts in
// `amount`.
Need NeedOfCost(const ObjID& consumption, const BuffQuery& discount) {
    Need need{.id = consumption, .icon = consumption, .isCost = true};
    const bool isResource = consumption.Category() == EnumCategory::Resource;
    const auto* const item = isResource ? nullptr : COMMON_ITEM_INFO::Instance().GetTABLE(consumption.KIND());
    // Content that is neither a resource nor an item of the table gives an unmet row without text,
    // which also keeps NeedSheet::Met false.
    if (!isResource && (consumption.Category() != EnumCategory::Item || !item)) return need;
    need.needed = Util::CalcConsumption(discount, consumption);
    // The id takes over the discounted amount because Lead passes this id on when the player goes
    // to get the resource. The icon keeps the id as it was given.
    need.id = consumption.ModValue1(need.needed);
    need.met = need.passes = Util::VerifyConsumption(discount, consumption) < 1;
    if (isResource) {
        need.held = HeldResource(consumption);
        need.name = Util::MakeAmountString(need.held) + "/ " + Util::MakeAmountString(need.needed);
    } else {
        need.held = User::InventoryContainer().GetItemCount(consumption.ContentID());
        need.name = Util::Text(item->Name);
        need.amount = Util::WholeAmount(need.held) + "/ " + Util::WholeAmount(need.needed);
    }
    return need;
}

// Rewrites the texts of NeedOfCost, at full price. With 120 held of 300 the name becomes "120/300"
// with only the 120 in red.
Need NeedOfAmount(const ObjID& consumption) {
    Need need = NeedOfCost(consumption);
    const std::string held = Util::MakeAmountString(need.held);
    need.name = (need.met ? held : Util::MakeLabelColorBBCodeText(held, FONT_COLOR::RED_1)) + "/" +
                Util::MakeAmountString(need.needed);
    need.amount.clear();
    // Keeps NeedBlock from tinting the whole label red over the colour codes in the text.
    need.isPainted = true;
    return need;
}

// `met` still tells whether these pieces suffice by themselves. With 30 held of 50 and `passes`
// set, the row reads "30/50" in orange and does not hold up the upgrade.
Need NeedOfPieces(const ObjID& consumption, const BuffQuery& discount, bool passes) {
    Need need = NeedOfCost(consumption, discount);
    need.passes = need.met || passes;
    need.amount = Util::WholeAmount(need.held) + "/" + Util::WholeAmount(need.needed);
    return need;
}
Need NeedOfCombinePieces(const ObjID& piece, const ObjID& replaced, bool passes) {
    const auto& items = User::InventoryContainer();
    const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(piece.KIND());
    // Only the gap has to be filled: if 50 are needed and 30 are held, the lack is 20, and 45
    // replacement pieces read "45/20". At 0 or below nothing has to be replaced, and the row shows
    // just the held count. The amount in `replaced` is used as it stands, so a discount must
    // already be in it.
    const std::int64_t lack = replaced.Value1() - items.GetItemCount(replaced.ContentID());
    Need need{
        .id = piece, .icon = piece, .held = items.GetItemCount(piece.ContentID()), .needed = lack, .isCost = true};
    need.met = need.passes = passes;
    // Hides only the arrow. While the row is unmet its button still shows, and a touch still leads
    // to the item.
    need.hasArrow = false;
    if (item) need.name = Util::Text(item->Name);
    need.amount =
        lack > 0 ? Util::WholeAmount(need.held) + "/" + Util::WholeAmount(lack) : Util::WholeAmount(need.held);
    return need;
}

// Such rows have isJudged off: they are drawn white and without a check mark, and `met` stays
// false without meaning a lack. An unknown category yields just its picture.
Need HeldOf(const ObjID& content, const HeroObj* hero) {
    Need need{.id = content, .icon = content, .isJudged = false};
    switch (content.Category()) {
        case EnumCategory::Building:
            need.held = HighestLevel(content.KIND());
            need.name = Util::GetNameFrom(content);
            break;
        case EnumCategory::Awaken:
        case EnumCategory::AwakenEx:
            need.held = hero ? hero->GradeLevel : 0;
            need.name = Util::WholeAmount(need.held) + Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_04");
            break;
        case EnumCategory::Resource:
            need.held = HeldResource(content);
            need.name = Util::MakeAmountString(need.held);
            break;
        case EnumCategory::Item:
            need.held = User::InventoryContainer().GetItemCount(content.ContentID());
            if (COMMON_ITEM_INFO::Instance().GetTABLE(content.KIND())) need.name = Util::GetNameFrom(content);
            need.amount = Util::WholeAmount(need.held);
            break;
        case EnumCategory::Hero:
            need.held = hero ? hero->Level : 0;
            need.name = Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_06");
            if (hero) need.icon = ObjID(EnumCategory::Hero, hero->Kind());
            break;
        default:
            break;
    }
    return need;
}

// The order of the rows: the smaller key comes first.

static int PlaceOf(EnumCategory category, NeedOrder order) {
    // Negative keys put the chosen categories ahead of those that are placed by their enum value.
    // AwakenEx is not among them and goes by its enum value in either case.
    const bool ofGrade = order == NeedOrder::GradeUp;
    switch (category) {
        case EnumCategory::Item:
            return ofGrade ? -100 : static_cast<int>(category);
        case EnumCategory::HeroSkill:
            return ofGrade ? -90 : static_cast<int>(category);
        case EnumCategory::Awaken:
            return ofGrade ? -80 : -100;
        case EnumCategory::Hero:
            return ofGrade ? static_cast<int>(category) : -99;
        default:
            return static_cast<int>(category);
    }
}
// The sort is stable, so rows with equal keys keep the order in which the caller gave them.
void Sort(std::vector<Need>& needs, NeedOrder order) {
    if (order == NeedOrder::AsGiven) return;
    std::ranges::stable_sort(needs, {}, [&](const Need& need) {
        const bool ofEquipment = order == NeedOrder::EquipmentLevelUp;
        // For equipment a cost keeps its place whether or not it is met, and only met requirements
        // sink. An unmet cost, a met building and an unmet research end up as cost, research,
        // building.
        const bool isLast = ofEquipment ? !need.isCost && need.met : need.passes;
        // The constant fields leave everything but `passes` to the stable sort. They need the same
        // types as the tuple below, since the lambda has a single return type.
        if (order == NeedOrder::MetLast) return std::tuple(false, isLast, 0, std::uint64_t{0});
        return std::tuple(ofEquipment && !need.isCost, isLast, PlaceOf(need.id.Category(), order), need.id.KIND());
    });
}

// The rows

void NeedBlock::OnUpdatedBlock(const Need& need) {
    // Orange marks a row that is short by itself but made up for by something else; red marks one
    // that holds up the upgrade.
    const FONT_COLOR color = need.met || !need.isJudged || need.isPainted ? FONT_COLOR::WHITE_1
                             : need.passes                                ? FONT_COLOR::ORANGE_1
                                                                          : FONT_COLOR::RED_1;
    Util::SetIcon(sprIcon, need.icon);
    // Both labels get the text, and the level decides below which of the two is visible.
    lblName->text = lblNameWithLevelUI->text = need.name;
    lblValue->text = need.amount;
    for (Label* const label : {lblName.get(), lblNameWithLevelUI.get(), lblValue.get()})
        Util::LabelColorTo(label, color);
    Show(lblName, !need.level);
    Show(lblNameWithLevelUI, need.level.has_value());
    Show(goLevelUI, need.level.has_value());
    if (need.level) Util::SetLevelUI(lblLevelUI, sprLevelUIBG, *need.level);
    // A row that isn't judged has no lack, so it offers its button whenever it may lead somewhere.
    const bool isLacking = need.isJudged ? !need.met : need.leads;
    // A row that merely passes gets the check mark only if it leads nowhere; otherwise it keeps
    // the arrow and the button, because the player can still get more.
    Show(sprCheck, need.isJudged && (need.met || (need.passes && !need.leads)));
    Show(sprGoto, isLacking && need.leads && need.hasArrow);
    Show(btnRequirement, isLacking);
}

// Call it once, before the first touch: every call adds its listeners again. They hold `this`, so
// the NeedSheet has to stay in place while they can fire. `wayBack` must be callable, as Lead
// calls it without a check.
void NeedSheet::Bind(GUIDisplay& window, std::function<Param()> wayBack, std::vector<std::string> closed) {
    m_window = window;
    m_wayBack = std::move(wayBack);
    m_closed = std::move(closed);
    // Listens both to a click on the row and to the notice that a block sends for its own button.
    for (const auto event : {eSheetEvent::ItemClicked, eSheetEvent::ItemNotify}) {
        sheet->onEvent[event].add({window, [this](const SheetNotice& notice) {
                                       const Need* const need = notice.As<Need>();
                                       // Once the window is closed, a late touch must not lead the
                                       // player away again.
                                       if (need && m_window->IsOpened()) Lead(*need);
                                   }});
    }
}
void NeedSheet::Show(std::vector<Need> needs, NeedOrder order) {
    Sort(needs, order);
    sheet->SetItems<NeedBlock>(std::move(needs));
}

// The tree counts as lying below when the caller named it among the displays to close.
bool NeedSheet::IsAboveTechTree() const {
    return std::ranges::find(m_closed, DisplayID<GUI_TacticsLabTechTreeWindow>()) != m_closed.end();
}
// Met rows and rows that lead nowhere are ignored. Items come first because they can also be
// looked up from rows that aren't judged. Categories without a branch, such as guild research, do
// nothing on a touch.
void NeedSheet::Lead(const Need& need) const {
    GUIScene* const scene = GUIScene::Instance();
    if (!need.leads || (need.isJudged && need.met)) return;
    const EnumCategory category = need.id.Category();
    if (category == EnumCategory::Item) {
        // Works on a copy, since m_closed is needed again at the next touch. This window goes in
        // front of the others.
        std::vector<std::string> closed = m_closed;
        closed.insert(closed.begin(), m_window->PrefabID());
        if (GUI_RewardGetInfoPopup::CanOpen(need.id.ContentID())) {
            Open<GUI_RewardGetInfoPopup>({.ContentID = need.id.ContentID(), .closeDisplays = std::move(closed)});
        } else if (tellsLack) {
            MessageBox::Show(Util::GetNameFrom(need.id), Util::Text("COMMON_ERROR_NOT_ENOUGH_ITEM"));
        }
    } else if (!need.isJudged) {
        return;
    } else if (category == EnumCategory::Lab && IsAboveTechTree()) {
        const ObjID research = need.id;  // the tree window stays open and shows this research
        // No history is pushed on this path and m_closed is left alone, since closing those
        // displays would take the tree away too.
        m_window->Close();
        Util::GotoForRequirement(research);
    } else if (category == EnumCategory::Building || category == EnumCategory::Lab) {
        // The way back is taken before the navigation starts, while the window still has the state
        // that it should reopen with.
        const Param wayBack = m_wayBack();
        Util::GotoForRequirement(need.id);
        HistoryManager::Instance().Push_History(m_window->PrefabID(), wayBack);
        m_window->Close();
        for (const std::string& id : m_closed) scene->CloseDisplay(id);
    } else if (category == EnumCategory::Resource) {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_INVENTORY);
        // The way back runs from the top down: first this window, then the one below it if there
        // is one.
        std::vector<MessageBox::WayBack> way = {{m_window->PrefabID(), m_wayBack()}};
        if (windowBelow) way.push_back(windowBelow());
        Util::GotoResourceRequirement(static_cast<EnumResourcePoint>(need.id.KIND()),
                                      wanted.IsEmpty() ? need.id : wanted, way);
    }
}

}  // namespace game
