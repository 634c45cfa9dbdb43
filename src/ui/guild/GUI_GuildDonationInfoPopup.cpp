/*
 * Shows what a guild building or a level of guild research still needs, and lets the member donate
 * resources or gold to it. Project() looks up the current state from m_param at each use, so
 * displays and clicks work on fresh figures. ShowAll rebuilds everything on data events, while
 * PassTime runs twice a second for the donation counter, the countdown and an open gold popup.
 * Blocks draw one resource each and animate only what has changed. Gold takes its own path:
 * ChooseGold opens a popup, and DonateGold sends the number of steps chosen there.
 */
#include "ui/guild/GUI_GuildDonationInfoPopup.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/scene/AnimatorExtension.h"
#include "core/time/TimeCheck.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "data/tables/COMMON_GUILD_RESEARCH_INFO.h"
#include "engine/Named.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildLand.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Guild.h"
#include "ui/guild/GUI_DonationGoldPopup.h"
#include "ui/guild/GUI_GuildTechTreeWindow.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"

namespace game {
using Bonus = EnumGuildBonusKind;
void GUI_GuildDonationInfoPopup::OnBuilt() {
    using Me = GUI_GuildDonationInfoPopup;
    TakeParam(m_param);
    m_closeButtons = {btn_Close};
    Draws(&Me::ShowAll,
          {ID::DATA_BASE_INFO_GUILD_RESEARCH_CONTRIBUTE, ID::DATA_BASE_INFO_GUILD_BUILDING,
           ID::DATA_BASE_INFO_GUILD_BUILDING_STATUS, ID::DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION,
           ID::DATA_BASE_INFO_GUILD_MEMBER, ID::DATA_BASE_INFO_RESOURCEPOINT});
    BindSheetEvent(sheetAsset, eSheetEvent::ItemNotify, &Me::OnClickDonate);
    BindControlEvent(btn_DonationGold, &Me::OnClickGold);
    ReceiveGameEvent(&Me::OnResearched);
    // The countdown has to move without any data event.
    Every(500ms, &Me::PassTime);
    CloseOn({ID::UI_GUILD_KICK_MEMBER, ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void GUI_GuildDonationInfoPopup::OnClosed(bool) {
    GuiScene()->CloseDisplay<GUI_DonationGoldPopup>();  // otherwise its gold would go into the next level
}

std::optional<GuildProject> GUI_GuildDonationInfoPopup::Project() const {
    // Yields no value if the project can't be found, so each caller has to test the result. A
    // building is found by its ID alone, research needs its level as well.
    return IsForBuilding() ? FindProject(m_param.building) : FindProject(m_param.research, m_param.level);
}
bool GUI_GuildDonationInfoPopup::CanBeReached() const {
    // Research can be reached from anywhere. Only a building depends on whether its area allows
    // this function.
    return !IsForBuilding() || GuildManager::IsBuildingInAreaFunctionOpen(m_param.building);
}

// Display

void GUI_GuildDonationInfoPopup::ShowAll() {
    const auto project = Project();
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!project || !me) return Close();
    const auto level = static_cast<std::int32_t>(m_param.level);
    // Another member's donation may have completed this level while the popup was open. There is
    // nothing left to give then.
    if (!IsForBuilding() && MyGuild::GuildResearchContainer().HasLearned(m_param.research, level)) return Close();
    Show(go_Building, IsForBuilding());
    research.object().setActive(!IsForBuilding());
    lbl_Title->text = Util::Text(IsForBuilding() ? "GUILD_UI_BUILDING" : "COMMANDER_POPUP_ROOT_4");
    if (IsForBuilding()) {
        ShowBuilding();
    } else {
        research->Show(m_param.research);
        // Gold can be given to research at any level. For a building, ShowBuilding decides about
        // this button instead.
        Show(btn_DonationGold, true);
        SetUsable(btn_DonationGold, true);
    }

    std::vector<ItemData> rows;
    for (const GuildDonation& donation : project->donations) {
        const auto kind = static_cast<std::int64_t>(donation.resource);
        // A complete donation gets bonus 0, which hides the bonus signs in the row.
        const auto bonus = donation.IsComplete() ? 0 : me->GetBonusKind(project->type, static_cast<std::int32_t>(kind));
        const bool isGold = bonus == static_cast<std::int32_t>(Bonus::Gold);
        // A gold bonus changes the currency shown: with goldPerStep 200 and perStep 1000, the row
        // shows 200 gold instead of 1000 of the resource. The isEnough flag below is worked out
        // for the same currency.
        const std::int64_t price = isGold ? project->goldPerStep : donation.perStep;
        rows.push_back({.resource = kind,
                        .needed = donation.needed,
                        .given = donation.given,
                        .price = price,
                        .isEnough = User::ResourcePointContainer().IsEnough(
                            isGold ? EnumResourcePoint::Gold : donation.resource, price),
                        .isUsable = !donation.IsComplete() && CanBeReached(),
                        .bonus = bonus});
    }
    sheetAsset->ShowItems<Block>(std::move(rows), &ItemData::resource);
    // Fills in the counter and the countdown at once instead of at the next tick.
    PassTime();
}
void GUI_GuildDonationInfoPopup::ShowBuilding() {
    const auto* const look =
        COMMON_GUILD_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(m_param.building.KIND()));
    if (look) {
        lbl_BuildingName->text = Util::Text(look->Name);
        Util::SpriteTo(spr_Building, look->SpritePortraitKey);
    }
    // A fraction, used as it is for the bar and times 100 for the label: 0.425 is shown as 42.5%.
    const float part = MyGuild::GuildBuildingContainer().GetConstructionProgressValue(m_param.building);
    bar_Progress->value = part;
    lbl_progress->text = *Format("{0:f1}%", part * 100);
    const auto building = MyGuild::GuildBuildingContainer().GetData(m_param.building);
    // The button is hidden only if both the table row and the building are known and the level is
    // too low. With a minimum of 3, working level 2 hides it and 3 shows it.
    Show(btn_DonationGold, !look || !building || building->WorkingLevel() >= look->DonationGoldMinLV);
    SetUsable(btn_DonationGold, CanBeReached());
}

// A member can donate a limited number of times, and regains one donation after a while.
void GUI_GuildDonationInfoPopup::PassTime() {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!me) return;  // during a login, the members come after the guild
    // Comes first in each tick, so an open gold popup soon follows changes in the project or in
    // the player's gold.
    KeepGoldChoice();
    // Buildings and research have separate counters, each with its own maximum and its own time to
    // regain a donation.
    const auto type = IsForBuilding() ? EnumGuildContribution::Construction : EnumGuildContribution::Lab;
    const std::int64_t count = me->GetContributeCount(type);
    const std::int64_t most = IsForBuilding() ? COMMON_CONST_INFO::GUILD_DONATION_COUNT_BUILDING_MAX
                                              : COMMON_CONST_INFO::GUILD_DONATION_COUNT_LAB_MAX;
    const std::int64_t period = IsForBuilding() ? COMMON_CONST_INFO::GUILD_DONATION_COUNT_REGEN_TIME_BUILDING
                                                : COMMON_CONST_INFO::GUILD_DONATION_COUNT_REGEN_TIME_LAB;
    lbl_ContributeCount->text = *Format("{0} / {1}", count, most);
    // The moment at which the next donation comes back, turned from seconds into milliseconds: a
    // regain time of 5000 and a period of 600 give 5,600,000.
    const std::int64_t next = (me->GetContributeRegenTime(type) + period) * 1000;
    // With a full counter nothing is being regained, so the label shows a time span of zero.
    lbl_ContributeRegenTime->text = count < most ? Util::GameTimeSpanToDigitalString(next, {.absolutely = true})
                                                 : Util::TimeSpanSecToDigitalString(0);
    // This test is repeated every 500 ms, and may hold for several ticks until the answer has
    // arrived. The request therefore goes through AskOnce.
    if (me->IsNeedRefreshBonus()) {
        AskOnce<proto::GS_GUILD_REFRESH_TIME_DONATION_BONUS_ACK>(
            SendHandle::SendGS_GUILD_REFRESH_TIME_DONATION_BONUS_REQ);
    }
}

void GUI_GuildDonationInfoPopup::Block::OnInitialized() {
    NotifyOnClick(btnDonate);
    btnDonate->allowOnClickEventWhenDisabled = true;  // a click then says why
}
void GUI_GuildDonationInfoPopup::Block::OnUpdatedBlock(const ItemData& item) {
    // Worked out from the amounts, since ItemData has no flag for it.
    const bool isComplete = item.given >= item.needed, isGold = item.bonus == static_cast<std::int32_t>(Bonus::Gold);
    const ObjID resource(EnumCategory::Resource, static_cast<std::uint64_t>(item.resource));
    itemSlot->Show(resource);
    (*itemSlot)->SetCount(false);
    lblAssetName->text = Util::GetNameFrom(resource);
    const auto amount = [](std::int64_t count) { return Util::MakeAmountString(count, {.fullset = true}); };
    // Donations can exceed the need, but the text stops at it: 1200 given of 1000 reads as
    // 1000/1000.
    lblAsset->text = amount(std::min(item.given, item.needed)) + "/" + amount(item.needed);
    // Guards against a division by zero when nothing is needed.
    barAsset->value = item.needed > 0 ? float(item.given) / float(item.needed) : 0;
    SetUsable(btnDonate, item.isUsable);
    // A completed row counts as affordable, so its price isn't marked as lacking.
    ShowCost(lblDonate, item.price, isComplete || item.isEnough);
    Util::SetIcon(sprDonateIcon, isGold ? ObjID(EnumCategory::Resource, EnumResourcePoint::Gold) : resource);
    sprDonateIcon->grayscale = isComplete;
    Show(goComplete, isComplete);
    Show(goDonation, !isComplete);
    // Gold and Item bonuses share one sign. Any other bonus except 0 is itself the multiplier: 3
    // is shown as "x3".
    const bool isItem = isGold || item.bonus == static_cast<std::int32_t>(Bonus::Item);
    Show(goBonus_Item, isItem);
    Show(goBonus_Mul, item.bonus != 0 && !isItem);
    lblMulBonus->text = *Format("x{0}", item.bonus);
    // Comes last, when the row already shows its new values.
    PlayWhatIsNew(item);
}
void GUI_GuildDonationInfoPopup::Block::PlayWhatIsNew(const ItemData& item) {
    // The new state is stored before any return, so that the next update compares with what was
    // really shown last.
    const ItemData before = std::exchange(m_shown, item);
    // The block now stands for another item. A difference from the previous one is no news then,
    // and nothing is played.
    if (ChangedItem()) return;
    // Plays when a bonus appears or changes, not when it ends. A redraw for another reason, such
    // as a change in the player's resources, finds the same bonus and plays nothing.
    if (item.bonus != 0 && item.bonus != before.bonus) {
        const bool isGold = item.bonus == static_cast<std::int32_t>(Bonus::Gold);
        run(PlayBonus(isGold ? "fx_ui_guildtech_bonus_start_g" : "fx_ui_guildtech_bonus_start"));
    }
    if (item.given != before.given) {
        gauge.Show("");
        gauge.Show("FX_UI_GUILDTECH_GAUGE");
    }
}
Routine GUI_GuildDonationInfoPopup::Block::PlayBonus(std::string_view state) {
    // Waits for the start animation to end before the idle one begins. The coroutine keeps only a
    // view of the name, so callers must pass text that outlives it, as the string literals above
    // do.
    co_await Play(fxBonus, state);
    fxBonus->play("fx_ui_guildtech_bonus_idle");
}

// Donations

void GUI_GuildDonationInfoPopup::OnResearched(const DATA_BASE_INFO_GUILD_RESEARCH& changed) {
    // Closes on a change to any research, without comparing it with the one shown.
    if (changed.IsChange()) Close();
}
std::vector<MessageBox::WayBack> GUI_GuildDonationInfoPopup::WayBack() const {
    // Names the displays to restore when the player returns from getting resources: this popup
    // with its present parameters and, for research, the tech tree too. The tree gets the category
    // and the research shown, so that it opens at the same place.
    std::vector<MessageBox::WayBack> way = {{std::string(DisplayID<GUI_GuildDonationInfoPopup>()), m_param}};
    const auto* const look = COMMON_GUILD_RESEARCH_INFO::Instance().GetDEFAULT(m_param.research);
    if (!IsForBuilding() && look) {
        const GUI_GuildTechTreeWindow::PARAM tree{.category = static_cast<eLabCategory>(look->Category),
                                                  .shown = m_param.research};
        way.push_back({std::string(DisplayID<GUI_GuildTechTreeWindow>()), tree});
    }
    return way;
}
void GUI_GuildDonationInfoPopup::OnClickDonate(ItemData& item) {
    // Looked up again because the row may be older than the latest donations of other members. The
    // donation is then found by its resource, not by the row's position.
    const auto project = Project();
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    if (!project || !me) return;
    const auto kind = static_cast<EnumResourcePoint>(item.resource);
    const auto donation = std::ranges::find(project->donations, kind, &GuildDonation::resource);
    if (donation == project->donations.end()) return;
    const auto refuse = [](std::string_view key) { ToastMessage::Show(Util::Text(key)); };
    // The order decides which message appears if several apply: a closed area comes before a
    // completed donation, and that before a lack of donations left.
    if (!CanBeReached()) return refuse("E_GUILD_BUILDING_AREA_FUNCTION_CLOSE");
    if (donation->IsComplete()) return refuse("GUILD_CONTRIBUTE_COMPLETE");
    if (me->GetContributeCount(project->type) < 1) return refuse("GUILD_CONTRIBUTE_POINT_LACK");
    if (!User::ResourcePointContainer().IsEnough(kind, donation->perStep)) {
        return MessageBox::ShowGotoResourceRequirement(kind, {}, WayBack());
    }
    if (IsForBuilding()) {
        // One tap donates one step. The amount comes from perStep and not from item.price, which
        // may be a sum of gold.
        AskOnce<proto::GS_GUILD_BUILDING_CONTRIBUTE_ACK>(SendHandle::SendGS_GUILD_BUILDING_CONTRIBUTE_REQ,
                                                         m_param.building, item.resource, donation->perStep);
    } else {
        const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(m_param.research, m_param.level);
        AskOnce<proto::GS_GUILD_RESEARCH_CONTRIBUTE_ACK>(SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_REQ, row->Type,
                                                         m_param.research, item.resource, donation->perStep);
    }
}

// Donations of gold

static void DonateGold(const GUI_GuildDonationInfoPopup::PARAM& project, int steps) {
    // On his way back from the shop, the player may find that others have completed the level.
    if (!GUIScene::Instance()->IsDisplayOpened<GUI_GuildDonationInfoPopup>()) return;
    // The project arrives as a copy made when the gold popup was opened, so this doesn't need the
    // popup's own fields. The row matters only for research, where its Type goes into the request;
    // without a row nothing is sent.
    const auto* const row = COMMON_GUILD_RESEARCH_INFO::Instance().GetTABLE(project.research, project.level);
    if (!project.building.IsEmpty()) {
        SendHandle::SendGS_GUILD_BUILDING_CONTRIBUTE_GOLD_REQ(project.building, steps);
    } else if (row) {
        SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_GOLD_REQ(row->Type, project.research, steps);
    }
}
void GUI_GuildDonationInfoPopup::ChooseGold() {
    const auto project = Project();
    const std::int64_t held = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold);
    // Without a project the price and the steps are both 0, so the popup opens with nothing to
    // choose.
    const std::int64_t price = project ? project->goldPerStep : 0;
    // The limit is remembered so that KeepGoldChoice can tell when it no longer fits. It depends
    // on the project, the gold held and a fixed maximum.
    m_goldSteps = project ? StepsForGold(*project, held, COMMON_CONST_INFO::GUILD_DONATION_GOLD_MAX) : 0;
    // The callbacks hold copies of the price and of m_param, so an open popup goes on with the
    // figures it was opened with: at a price of 200, 3 steps cost 600. New figures need a new call
    // of ChooseGold.
    Open<GUI_DonationGoldPopup>({.titleKey = "GUILD_UI_CONTRIBUTE_GOLD_TITLE",
                                 .descKey = "GUILD_UI_CONTRIBUTE_GOLD_SUBTITLE",
                                 .max = static_cast<int>(m_goldSteps),
                                 .gold = [price](int steps) { return price * steps; },
                                 .onChosen = [shown = m_param](int steps) { DonateGold(shown, steps); },
                                 .wayBack = WayBack()});
}
void GUI_GuildDonationInfoPopup::OnClickGold() {
    // The area's state can change after the last redraw, so it is tested again at the tap.
    if (!CanBeReached()) return void(ToastMessage::Show(Util::Text("E_GUILD_BUILDING_AREA_FUNCTION_CLOSE")));
    ChooseGold();
}
// While the player chooses, other members donate, too, and he may come back from the shop with more gold.
void GUI_GuildDonationInfoPopup::KeepGoldChoice() {
    const auto project = Project();
    // Does nothing unless the gold popup is open; otherwise the tick would open it unasked.
    if (!project || !GuiScene()->IsDisplayOpened(DisplayID<GUI_DonationGoldPopup>())) return;
    const std::int64_t held = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold);
    // Opens the popup anew only if the limit has changed, say from 5 steps to 3. ChooseGold stores
    // the new limit, so the next tick finds it equal and leaves the player's choice alone.
    if (StepsForGold(*project, held, COMMON_CONST_INFO::GUILD_DONATION_GOLD_MAX) != m_goldSteps) ChooseGold();
}

static const Named<GUI_GuildDonationInfoPopup> s_named;

}  // namespace game
