/*
 * Fills the popup that comes before a machine gun match. ShowAll takes the level from the player's
 * building into m_level, which selects the table row for the experience bar and is what
 * OnClickStart passes to MachineGunViewManager. It also sets m_endTime, from which OnLoop works
 * out each frame whether to show the start button or the countdown. ShowHero turns the hero's
 * skills into RewardData rows, RewardBlock draws them, and a click on a block goes through Explain
 * to a tooltip.
 */
#include "ui/modes/GUI_NanoInfoPopup.h"

#include "core/QDebug.h"
#include "core/time/RealTimer.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/battles/RankingManager.h"
#include "model/heroes/ModeHero.h"
#include "model/missions/MachineGunModeContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Battles.h"
#include "ui/battles/GUI_RankWindow.h"
#include "ui/controls/Controls.h"
#include "ui/items/GUI_RewardGetInfoPopup.h"
#include "ui/modes/GUI_ContentsRewardPopup.h"
#include "ui/modes/ModeHeroPanel.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/tooltips/GUI_SkillToolTip.h"
#include "ui/tooltips/ToolTip.h"
#include "world/modes/MachineGunViewManager.h"

namespace game {

static constexpr std::int64_t kAccelerator = 40009;

void GUI_NanoInfoPopup::RewardBlock::OnUpdatedBlock(const RewardData& item) {
    m_lbl_Name->text = item.name;
    m_lbl_Lv->text = std::to_string(item.level);
    Util::SpriteTo(m_spr_Skill, item.sprite);
}

static std::int32_t Ranking() {
    return static_cast<std::int32_t>(COMMON_RANKING_INFO::Instance().GetRankingKind(
        EnumRankingTargetKind::User, EnumRankingPointType::NanoModeKillCount));
}

static void Explain(const GUI_NanoInfoPopup::RewardData& row, const GUI_NanoInfoPopup::RewardBlock& block) {
    // The hero is looked up again at the click, so the tooltip uses the current hero level.
    // Without the hero there is no tooltip.
    const auto hero = User::HeroContainer().FindHeroByKind(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO);
    if (!hero) return;
    Util::OpenSkillToolTip(
        {.skill = row.skill, .heroKind = COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO, .heroLevel = hero->Level},
        block.m_spr_Skill->object());
}

void GUI_NanoInfoPopup::OnBuilt() {
    using Me = GUI_NanoInfoPopup;
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_NANOMODE});
    BindControlEvent(m_btn_Start, &Me::OnClickStart);
    BindControlEvent(m_btn_Reward, &Me::OnClickReward);
    BindControlEvent(m_btn_Rank, &Me::OnClickRank);
    BindControlEvent(m_btn_Shop, &Me::OnClickShop);
    BindControlEvent(m_btn_Close, &Me::OnClickClose);
    BindHelp(m_btn_Help, CLIENT_HELP_POPUP_INFO::KIND_NANO_INFO);
    // The tooltip was opened at a block's sprite, and dragging moves the blocks away from under
    // it.
    m_sheet_Skill->onEvent[eSheetEvent::DragStart].add({*this, [](const SheetNotice&) { Util::CloseToolTip(); }});
    m_sheet_Skill->onEvent[eSheetEvent::ItemClicked].add({*this, [](const SheetNotice& notice) {
                                                              const auto* const row = notice.As<RewardData>();
                                                              // The notice doesn't carry the concrete types, so
                                                              // both row and block are checked; if either is
                                                              // missing or of another type, the click does
                                                              // nothing.
                                                              const auto* const block =
                                                                  dynamic_cast<const RewardBlock*>(notice.block.get());
                                                              if (row && block) Explain(*row, *block);
                                                          }});
    // Ranking updates go to ShowRank alone. ShowAll sends a ranking request itself, so drawing
    // everything on each update would ask again each time.
    RefreshOn({ID::UPDATE_DATA_BASE_INFO_RANKING}, &Me::ShowRank);
}
void GUI_NanoInfoPopup::ShowAll() {
    const auto gun = User::BuildingContainer().FindBuilding(eBuildingKind::MACHINEGUNMODE);
    // Without the building, level 1 stands in, so the popup still has a table row to look for and
    // a level to start with.
    m_level = gun ? gun->BuildingLevel : 1;
    const auto mode = User::MachineGunModeContainer().GetData(m_level);
    // An end time of 0 lies in the past, so OnLoop shows the start button when there is no mode
    // data.
    m_endTime = mode ? mode->EndTime : 0;
    // The request goes out first, but ShowRank below doesn't wait for it: it shows the ranking
    // known so far and is called again on the ranking update.
    if (Ranking() > 0) SendHandle::SendGS_RANK_SIMPLE_REQ({Ranking()});
    ShowRank();
    ShowHero();
    const auto* const row = COMMON_MACHINEGUNMODE::Instance().GetMODETABLE(m_level);
    if (!row) {
        // Logged only when the building exists, since then its level ought to have a row. In both
        // cases the bar and stage label keep their earlier content.
        if (gun) QDebug::LogError("Nano Mode Table Is Null");
        return;
    }
    const std::int64_t points = User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderNaNoModePoint);
    ShowModePoints(*m_pgr_ExpBar, *m_lbl_Exp, points, static_cast<std::int64_t>(row->ExpPoint));
    m_lbl_Stage->text = std::to_string(m_level);
}
void GUI_NanoInfoPopup::ShowRank() {
    const auto& rankings = Global::RankingManager();
    m_lbl_KillCnt->text =
        Util::TextFormat("COMMON_NANOMODE_KILLCOUNT", Util::MakeAmountString(rankings.GetMyRankingPoint(Ranking())));
    m_lbl_Rank->text = Util::TextFormat("COMMON_RANKING_MY_RANKING", rankings.GetMyRankingInfo(Ranking()));
}
void GUI_NanoInfoPopup::ShowHero() {
    constexpr std::array kEffects{EnumBuffCategory::NanoPower, EnumBuffCategory::NanoCoolTime,
                                  EnumBuffCategory::Collect};
    const auto hero = User::HeroContainer().FindHeroByKind(COMMON_MACHINEGUNMODE::MACINEGUN_BUFF_HERO);
    const HeroGradeRow* const grade = hero ? hero->GetQDTGRADE() : nullptr;
    std::vector<RewardData> rows;
    // Without hero or grade the loop runs over an empty list instead of leaving the method, so the
    // sheet is still replaced and no skills of an earlier draw remain.
    for (const ModeSkill& skill : grade ? Util::GetModeSkills(grade->Skills, kEffects) : std::vector<ModeSkill>()) {
        rows.push_back({skill.skill, skill.Name(), std::string(skill.buff->GetSpriteKey()), skill.level});
    }
    m_sheet_Skill->SetItems<RewardBlock>(std::move(rows));
    m_sheet_Skill->SetViewPositionToItemAt(0);
    // Offered only while the hero has a further grade to reach.
    Show(m_btn_Shop, hero && hero->GetNextQDTGRADE());
    stars.Show(hero ? Util::HeroStep{hero->GradeLevel, hero->GradePiece}
                    : Util::HeroStep{0, COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE});
}

void GUI_NanoInfoPopup::OnLoop() {
    // Worked out from the clock each frame, so the start button appears without a refresh once the
    // end time is reached.
    const std::int64_t left = m_endTime - Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow());
    m_obj_Start->setActive(left <= 0);
    m_obj_RemainTime->setActive(left > 0);
    const auto digits = [](std::int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    // 3725 seconds give "01:02:05": 3725 / 3600 is 1, 62 % 60 is 2 and 3725 % 60 is 5. Hours
    // aren't cut at 24, so a longer wait shows a larger number.
    if (left > 0) m_lbl_RemainTime->text = digits(left / 3600) + ":" + digits(left / 60 % 60) + ":" + digits(left % 60);
}

void GUI_NanoInfoPopup::OnClickStart() {
    MachineGunViewManager::InitMachiGunView(m_level);
}
void GUI_NanoInfoPopup::OnClickReward() {
    Open<GUI_ContentsRewardPopup>({GUI_ContentsRewardPopup::ContentsType::Nano});
}
void GUI_NanoInfoPopup::OnClickRank() {
    GUI_RankWindow::OpenUI();
    Close();
}
void GUI_NanoInfoPopup::OnClickShop() {
    constexpr std::uint64_t kItem = ObjID::MakeContentID(EnumCategory::Item, kAccelerator);
    // A package whose first item is this one comes first. If the shop has none, the popup about
    // ways to get the item opens when it can, and this popup stays open; it closes only on the way
    // to the shop.
    if (const auto package = PaymentManager::PackageShop().GetbyFirstItem(kAccelerator)) {
        GUI_ShopWindow::OpenPackage(package->PackageKind);
        Close();
    } else if (GUI_RewardGetInfoPopup::CanOpen(kItem)) {
        Open<GUI_RewardGetInfoPopup>({kItem, {std::string(PrefabID())}});
    }
}

static const Named<GUI_NanoInfoPopup> s_named;

}  // namespace game
