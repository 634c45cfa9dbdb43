/*
 * Shows a hero's state and turns the player's taps into requests to level him up, heal him, buy
 * him free or find his captor. Show stores the hero and picks the groups to display, and the
 * handlers read that stored hero later. They check him again, because he may have changed or gone
 * since the buttons were drawn. The panel doesn't alter the hero itself: it sends a request and
 * shows the result when Show is called again. Bind has to come first, since the message boxes and
 * the ways back need the window and the function it stores.
 */
#include "ui/heroes/HeroStatePanel.h"

#include "core/FieldCell.h"
#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_BUILDING_POWCAMP_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/buffs/BuffContents.h"
#include "model/events/MissionEventManager.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/heroes/HeroUse.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "net/proto/GS_PLUNDER.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Base.h"
#include "requests/Field.h"
#include "requests/Heroes.h"
#include "ui/heroes/GUI_HealPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/GUI_RechargeGemPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

// Asks for the highest level of the hero's kind, whatever his present grade or the headquarters
// still allow.
static bool IsHighest(const HeroObj& hero) {
    return hero.Level >= COMMON_HERO_INFO::Instance().GetHeroMaxLevel(hero.Kind());
}

void HeroStatePanel::Bind(GUIDisplay& window, std::function<Param()> wayBack) {
    using std::chrono::milliseconds;
    m_window = window;
    m_wayBack = std::move(wayBack);
    // The delay and the interval come from the constants table. The interval is kept at 10 ms or
    // more, so a value of 0 there can't make the button fire without pause.
    panel->normal->levelUp.Repeat(window, [this](int repeats) { LevelUp(repeats); },
                                  {milliseconds(COMMON_CONST_INFO::RELAY_LEVELUP_PRESS_DELAY),
                                   milliseconds(std::max(COMMON_CONST_INFO::RELAY_LEVELUP_INTERVAL, 10))});
    // Passes 0 like a first press, because LevelUp offers gems just for that and not for repeats.
    Listen(window, panel->normal->btnLevelUp_UseGem, [this] { LevelUp(0); });
    Listen(window, panel->normal->btnLevelUp_Disable, [this] { ExplainLack(); });
    Listen(window, panel->btnHeal, [this] { OpenHeal(); });
    Listen(window, panel->prison->btn_CaptiveCoord, [this] { SearchCaptor(); });
    Listen(window, panel->prison->btn_CaptiveCost, [this] { BuyFree(); });
}

void HeroStatePanel::Show(const Ptr<const HeroObj>& hero) {
    m_hero = hero;
    const bool isCaught = hero && hero->HeroState == EnumHeroState::Imprisoned;
    const bool isHurt = hero && Util::CanHeal(*hero);
    game::Show(&panel->prison.object(), isCaught);
    game::Show(panel->goHeal, isHurt);
    // The usual group needs a hero who is neither caught nor to be healed. Without a hero, the
    // three groups are hidden.
    game::Show(&panel->normal.object(), hero && !isCaught && !isHurt);
    if (!hero) return;
    // A hurt hero also goes through ShowLevelUp, although its group is hidden for him.
    isCaught ? ShowPrison() : ShowLevelUp();
    // The nudge needs a level below the highest, nothing reported as lacking, and the check on the
    // headquarters range to agree.
    game::Show(panel->goLevelUpNudge,
               !IsHighest(*hero) && Util::GetLevelUpLack(*hero).IsEmpty() &&
                   Util::CanBestLvHeroLevelUp(COMMON_CONST_INFO::HERO_LEVEL_UP_NUDGE_MIN_HQ_LEVEL,
                                              COMMON_CONST_INFO::HERO_LEVEL_UP_NUDGE_MAX_HQ_LEVEL));
}

// Levels

void HeroStatePanel::ShowLevelUp() {
    constexpr auto kPrice = BuffContents::EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Hero);
    const Normal& normal = *panel->normal;
    const std::int64_t missing = Util::GetMissingEXP(*m_hero);
    const std::int64_t held = User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderOfficerExpPoint);
    // Less than 1 missing means that there is enough experience. The same test decides which
    // button is shown below.
    const FONT_COLOR color = missing < 1 ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1;
    normal.lblEXP->text = Util::MakeLabelColorBBCodeText(Util::WholeAmount(held), color) + " / " +
                          Util::WholeAmount(std::max<std::int64_t>(missing + held, 0));
    // Replaces the amounts written just above, as there is no next level to compare with.
    if (IsHighest(*m_hero)) normal.lblEXP->text = "MAX";

    const bool canRise = Util::CanRise(*m_hero), hasAll = missing < 1;
    // The three buttons share one place in the logic, and exactly one is shown. Gems need
    // experience to be missing, so they exclude the normal button, and the disabled one takes what
    // remains: a hero who can't rise, or one who lacks experience while the headquarters is too
    // low for gems.
    const bool takesGems = canRise && !hasAll && Util::IsHQLevelForGemLevelUp();
    game::Show(normal.levelUp.button, canRise && hasAll);
    game::Show(normal.btnLevelUp_UseGem, takesGems);
    game::Show(normal.btnLevelUp_Disable, !(canRise && hasAll) && !takesGems);
    normal.lblNeedGem->text = Util::WholeAmount(Util::AssetToGem(EnumResourcePoint::CommanderOfficerExpPoint, missing));
    const std::string discount =
        MissionEventManager::CalcPriceDiscountEventValue(BuffContents::TargetID(EnumCategory::Unit, 0), kPrice);
    normal.lbl_Discount->text = discount;
    game::Show(normal.lbl_Discount, !discount.empty());

    // The disabled button names its reason where it can: a higher grade or the headquarters. In
    // other cases it keeps the usual level-up text.
    const EnumCategory lack = Util::GetLevelUpLack(*m_hero).Category();
    normal.lblLevelUp_Disable->text =
        Util::Text(lack == EnumCategory::Awaken     ? "COMMON_UI_BUTTON_HERO_NEED"
                   : lack == EnumCategory::Building ? "COMMON_UI_BUTTON_HERO_NEED_COMMANDER"
                                                    : "COMMON_UI_BUTTON_HERO_CAMP_LEVELUP");
}

void HeroStatePanel::ExplainLack() {
    // A missing hero is treated as wounded, so the one check below covers him too and m_hero can
    // be read after it.
    const EnumHeroState state = m_hero ? m_hero->HeroState : EnumHeroState::Wounded;
    if (state == EnumHeroState::Wounded || state == EnumHeroState::Imprisoned) return;
    const ObjID lack = Util::GetLevelUpLack(*m_hero);
    const std::string text = lack.Category() == EnumCategory::Awaken ? Util::Text("BASE_HERO_UPGRADE_LIMIT_DESC")
                             : lack.Category() == EnumCategory::Building
                                 ? Util::TextFormat("BASE_HERO_UPGRADE_LIMIT_COMMANDER_DESC", lack.Value1())
                                 : "";
    // The text is empty when neither the grade nor the headquarters is the obstacle, for example
    // when just experience is missing. No hint opens then.
    if (!text.empty()) Util::OpenHint(text, panel->normal->btnLevelUp_Disable->object(), 3);
}

// While the button is held, the hero levels up as long as there is experience, but never for gems.
void HeroStatePanel::LevelUp(int repeats) {
    // The lock is set once a request has gone out. It keeps the repeats of a held button from
    // sending another one for the same level.
    if (!m_hero || User::HeroContainer().IsHeroLevelUpLock() || !Util::CanRise(*m_hero)) return;
    const std::int64_t missing = Util::GetMissingEXP(*m_hero);
    if (missing < 1) return AskForLevelUp(false);
    // A held button stops here when the experience runs out, so no question about gems pops up
    // under the player's finger. A first press has 0 repeats and goes on.
    if (repeats > 0) return;
    const std::int64_t gems = Util::AssetToGem(EnumResourcePoint::CommanderOfficerExpPoint, missing);
    // The popup is given the full price, not the shortfall: with 30 coins and a price of 50 it
    // gets 50.
    if (PaymentManager::CurCoin() < gems) return void(Open<GUI_RechargeGemPopup>({.NeedResource = gems}));
    MessageBox::Show(
        Util::Text("COMMON_HERO_CAMP_GEM_LEVELUP01"), Util::TextFormat("COMMON_HERO_CAMP_GEM_LEVELUP02", gems),
        MessageBox::YesNo,
        {*m_window, [this, hero = m_hero->MyObjID, level = m_hero->Level](const MessageBox::Feedback& answer) {
             // Show may have replaced the hero while the box was open. The price was worked out
             // for this hero at this level, so a Yes given for level 10 does nothing once he is at
             // 11.
             const bool isSame = m_hero && m_hero->MyObjID == hero && m_hero->Level == level;
             if (answer.Yes() && isSame) AskForLevelUp(true);
         }});
}
void HeroStatePanel::AskForLevelUp(bool useGem) const {
    // Locks only after the request was sent. A lock after a failed send would block further tries
    // with no answer to wait for. The callers make sure that there is a hero.
    if (SendHandle::SendGS_HERO_GROWUP_REQ(m_hero->MyObjID, useGem)) User::HeroContainer().HeroLevelUpLockOn();
}

void HeroStatePanel::OpenHeal() const {
    // This is public and can be called without the button, so it checks the hero itself.
    if (!m_hero || !Util::CanHeal(*m_hero)) return;
    // The way back is worked out now, while the popup opens, and kept by value. The function
    // therefore doesn't touch this panel when it is called later.
    Open<GUI_HealPopup>({.hero = m_hero->MyObjID, .windowsBelow = [id = m_window->PrefabID(), back = m_wayBack()] {
                             return std::vector<MessageBox::WayBack>{{id, back}};
                         }});
}

// Prison

std::optional<std::int64_t> HeroStatePanel::Ransom() const {
    // The ransom depends on rarity and level. Without a row there is none: ShowPrison then
    // displays 0, and BuyFree does nothing.
    const auto* const row = COMMON_BUILDING_POWCAMP_INFO::Instance().GetTABLE(m_hero->Rare(), m_hero->Level);
    if (!row) return {};
    return row->ParoleValue;
}
void HeroStatePanel::ShowPrison() {
    const Prison& prison = *panel->prison;
    const HeroObj::Prison& captor = m_hero->Warder;
    Util::SetPortraitRound(prison.m_sprPortrait, prison.m_customPortrait, captor.Image);
    Util::SetCommanderRankUI(prison.wrapper_Rank, captor.Rank);
    // The space belongs to the guild tag, so a captor without a guild has no gap before his name.
    prison.lbl_CaptiveInfo->text =
        (captor.GuildName.empty() ? "" : Util::MakeTextGuildNickTagOnly(captor.GuildName) + " ") +
        Util::MakeTextNameTagOnly(captor.Name);
    prison.lbl_CaptiveLV->text = std::to_string(captor.CastleLv);
    prison.lbl_CaptiveCoord->text = "X : " + std::to_string(captor.PosX) + " Y : " + std::to_string(captor.PosY);
    ShowCost(prison.lbl_CaptiveCost, Ransom().value_or(0), EnumResourcePoint::Dollar);
}

// Both the first text and the updates from Tick come from here, so the wording stays the same
// while the time runs.
static std::string RansomQuestion(const HeroObj& hero) {
    return Util::TextFormat("BASE_UI_POWCAMP_DETAIL_DESC_10", Util::GameTimeSpanToDigitalString(hero.Warder.EndTime));
}
void HeroStatePanel::BuyFree() {
    // One empty value stands for three cases: no hero, a hero who isn't imprisoned, and no ransom
    // in the table.
    const auto ransom = m_hero && m_hero->HeroState == EnumHeroState::Imprisoned ? Ransom() : std::nullopt;
    if (!ransom) return;
    if (!User::ResourcePointContainer().IsEnough(EnumResourcePoint::Dollar, *ransom)) {
        return MessageBox::ShowGotoResourceRequirement(EnumResourcePoint::Dollar, {},
                                                       {{m_window->PrefabID(), m_wayBack()}});
    }
    // The number of the box is kept so that Tick can renew its text while it is open.
    m_question =
        MessageBox::Show(Util::Text("UI_COMMON_NOTICE"), RansomQuestion(*m_hero), MessageBox::OkCancel,
                         {*m_window, [this, hero = m_hero->MyObjID](const MessageBox::Feedback& answer) {
                              // Cleared for either answer, before the early return, so that Tick
                              // stops renewing a box that has been answered.
                              m_question = 0;
                              if (!answer.Yes()) return;
                              SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
                              AskOnce<proto::GS_PLUNDER_BAIL_ACK>(*m_window, SendHandle::SendGS_PLUNDER_BAIL_REQ, hero);
                          }});
}
void HeroStatePanel::Tick() {
    if (m_question && m_hero) MessageBox::ChangeMessage(m_question, RansomQuestion(*m_hero));
}

void HeroStatePanel::SearchCaptor() {
    if (!m_hero) return;
    HistoryManager::Instance().ClearUIStack();
    // The captor's position is read from the hero as last given to Show, and the request goes out
    // before the window closes.
    SendHandle::SendGS_FIELD_POS_SEARCH_REQ(FieldCell{m_hero->Warder.PosX, m_hero->Warder.PosY}.Clipped(),
                                            EnumFieldObjectFindType::Normal);
    m_window->Close();
}

}  // namespace game
