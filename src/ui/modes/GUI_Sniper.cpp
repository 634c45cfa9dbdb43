/*
 * Runs the sniper window around SniperViewManager, which holds the zoom, the vision mode and the
 * bullets. OnLoop compares the manager's zoom state with m_isNear and lets ShowStage switch
 * between the wide view and the scope. KillTarget remembers the enemy in m_killed and its
 * experience in m_expPoint; later data changes use them, OnCombo for the bonus and OnItems or
 * OnResources to recognise the reward. Notices that would disturb aiming are stored as functions
 * and run when the player leaves the scope.
 */
#include "ui/modes/GUI_Sniper.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/math/Random.h"
#include "core/scene/AnimatorExtension.h"
#include "data/local/LocalData.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedSprite.h"
#include "data/tables/CLIENT_STATIC_TERRITORY_CUTSCENE_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "data/tables/COMMON_SNIPER_LV_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetGame.h"
#include "net/proto/GS_SNIPERMODE.h"
#include "requests/Items.h"
#include "ui/controls/Controls.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/items/GUI_ItemBuyPopup.h"
#include "ui/messages/ToastMessage.h"
#include "ui/modes/GUI_ContentsRewardPopup.h"
#include "ui/modes/GUI_SniperLvGradePopup.h"
#include "ui/modes/GUI_Sniper_Annihilation.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/shop/GUI_Utility.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr double kNotice = 3;  // seconds
static constexpr std::int64_t kZoomSound = 25002, kVisionSound = 25006;

// If the table has several levels of an enemy, the last one counts, which is the highest.
static const COMMON_SNIPERMODE::tagENEMYTABLE* EnemyOf(const ObjID& unit) {
    const COMMON_SNIPERMODE::tagENEMYTABLE* found = nullptr;
    for (const auto& enemy : COMMON_SNIPERMODE::Instance().GetENEMYTABLE()) {
        // No break on a match, so a later row replaces an earlier one. The result stays null when
        // no row fits, and callers have to check for that.
        if (enemy.KIND == static_cast<std::int64_t>(unit.KIND())) found = &enemy;
    }
    return found;
}

void GUI_Sniper::OnBuilt() {
    using Me = GUI_Sniper;
    Draws(&Me::ShowBullets, {ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_RESOURCEPOINT});
    Draws(&Me::ShowStage);
    RefreshOn({ID::DATA_BASE_INFO_RESOURCEPOINT, ID::DATA_BASE_INFO_BUILDING}, &Me::OnProgress);
    SetBlockOtherBGM(true);
    BindControlEvent(_btn_Close, &Me::OnClickClose);
    BindControlEvent(_btn_ZoomIn, &Me::OnClickZoom);
    BindControlEvent(_btn_VisionMode, &Me::OnClickVision);
    BindControlEvent(_btn_Reload, &Me::OnClickReload);
    BindControlEvent(_btn_Reload_Shop, &Me::OnClickBulletShop);
    BindControlEvent(_btn_RewardInfo, &Me::OnClickRewardInfo);
    BindControlEvent(_btn_CaracterInfo, &Me::OnClickCharacterInfo);
    ReceiveGameEvent(&Me::OnItems);
    ReceiveGameEvent(&Me::OnResources);
    ReceiveGameEvent(&Me::OnCombo);
    ReceiveGameEvent(&Me::OnNetwork);
    ReceivePacket(&Me::OnAnswered);
}
void GUI_Sniper::OnOpened(const Param&) {
    // Starts from the stored count, so that OnCombo doesn't take a combo from before the opening
    // for a new one.
    m_combo = User::SniperModeContainer().ComboCount;
    // An enemy left over from an earlier opening would make OnItems take a purchase for the reward
    // of a kill.
    m_killed = {};
    m_annihilated = m_guildNotice = nullptr;
    m_isHeadShot = false;
    m_level = 0;  // so that the first draw plays no effects
    for (SceneObject* const hidden :
         {static_cast<SceneObject*>(rewardObj->slotObj), static_cast<SceneObject*>(_ExpEffect_Root),
          static_cast<SceneObject*>(_goComboRoot), static_cast<SceneObject*>(_goComboIcon),
          static_cast<SceneObject*>(go_GuildMemberNotice), static_cast<SceneObject*>(go_HuntingNotice)}) {
        hidden->setActive(false);
    }
    // Sets the icon from the present state instead of waiting for the next network event.
    OnNetwork({NetGame::Instance().PingChecker().PingState()});
    Show(_ExpUpAnim, false);
    _LevelUpAnim->play("fx_ui_sniper_levelup_idle");
    std::vector<ZoomData> scale;
    // The hero's buff adds steps to the scope. A total of 6 gives the labels "x 1.0" to "x 6.0",
    // and the view starts at index 3, which is "x 4.0".
    const std::int64_t steps = COMMON_SNIPERMODE::DEFAULT_SCOP_VOLUME + SniperViewManager::ScopeBuff();
    for (std::int64_t step = 1; step <= steps; ++step) scale.push_back({"x " + std::to_string(step) + ".0"});
    _SheetScroll->SetItems<ZoomBlock>(std::move(scale));
    _SheetScroll->SetViewPositionToItemAt(static_cast<int>(steps / 2));
    ShowVision(false);
}
void GUI_Sniper::OnClosed(bool) {
    ShowGuide(false);
    GUI_Utility::CloseProductGuideToolTip();
    SoundManager::ChangeSnapshot(Defines::SNAPSHOT_DEFAULT);
    SniperViewManager::CloseSniperView();
}

// Scope

void GUI_Sniper::ShowStage() {
    const bool isNear = SniperViewManager::IsZoomIn();
    // Stored before anything else is switched, since OnLoop calls this method for as long as the
    // two states differ.
    m_isNear = isNear;
    for (SceneObject* const wide :
         {static_cast<SceneObject*>(_OutRoot), static_cast<SceneObject*>(_InfoRoot), &hero.object()}) {
        wide->setActive(!isNear);
    }
    Show(_btn_Close, !isNear);
    Show(_sprZoomIn, !isNear);
    Show(_sprZoomOut, isNear);
    Show(_btn_VisionMode, isNear);
    _ZoomRoot->setActive(isNear);
    _scrollRoot->setActive(isNear);
    SoundManager::ChangeSnapshot(isNear ? Defines::SANPSHOT_SNIPER : Defines::SNAPSHOT_DEFAULT);
    ShowGuide(!isNear);
    if (isNear) return;
    // Each stored notice is taken out before it runs, so it appears once and not again after the
    // next zoom.
    if (const auto tell = std::exchange(m_annihilated, nullptr)) tell();
    if (const auto tell = std::exchange(m_guildNotice, nullptr)) tell();
    // m_level is 0 until the first draw has found the tower, so that draw is silent. Later,
    // leaving the scope plays the effects for progress made while zoomed in, which OnProgress left
    // out.
    ShowLevel(m_level > 0);
}
void GUI_Sniper::OnLoop() {
    if (SniperViewManager::IsZoomIn() != m_isNear) ShowStage();
    if (!m_isNear) return;
    // Keeps the value given to the manager between 0 and 1 even if the sheet is pulled beyond its
    // ends.
    const float part = std::clamp(_SheetScroll->GetViewPositionVertical(), 0.0f, 1.0f);
    const int percent = static_cast<int>(part * 100);
    // Clicks once per whole percent: moving from 0.421 to 0.428 stays at 42 and makes no sound.
    if (std::exchange(m_slider, percent) != percent) SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_SLIDER);
    SniperViewManager::SetZoomInValue(part);
}
void GUI_Sniper::ShowGuide(bool shown) {
    go_Tooltip_Pos->setActive(shown);
    const GUIDisplayBase* const open = GuiScene()->GetDisplay("GUI_ToolTip_Character");
    // ShowStage runs at each change of zoom, so an open tooltip must not be opened a second time.
    // Passing false only switches off the anchor; OnClosed closes the tooltip itself.
    if (shown && (!open || !open->IsOpened()))
        GUI_Utility::OpenProductGuideToolTip(*this, go_Tooltip_Pos, {.closeDisplays = {this}});
}
void GUI_Sniper::ShowVision(bool isOn) {
    // The manager's flag is the only record of the mode; OnClickVision reads it back to toggle, so
    // flag and sprites have to change together here.
    SniperViewManager::IsVisionMode = isOn;
    Show(_sprVisionOn, isOn);
    Show(_sprVisionOff, !isOn);
}

void GUI_Sniper::OnClickClose() {
    if (!SniperViewManager::IsLocked()) Close();
}
bool GUI_Sniper::OnKeyDown(Key key) {
    if (key != Key::Escape || SniperViewManager::IsLocked()) return false;
    if (SniperViewManager::IsZoomIn()) {
        SniperViewManager::ZoomMode(false);
    } else {
        Close();
    }
    return false;
}
void GUI_Sniper::OnClickZoom() {
    if (SniperViewManager::IsLocked()) return;
    // Vision mode belongs to the scope, whose button is hidden in the wide view, so it is switched
    // off on the way out.
    if (SniperViewManager::IsZoomIn()) ShowVision(false);
    // A second click within the delay restarts the wait, so quick clicks end in one change of zoom
    // instead of several.
    m_zoom.stop();
    m_zoom = run(Zoom());
}
Routine GUI_Sniper::Zoom() {
    co_await seconds(0.1);
    // Read after the wait, because the zoom may have changed in the meantime, for example through
    // Escape.
    const bool isNear = SniperViewManager::IsZoomIn();
    // Bullets matter only on the way in; a player in the scope can leave it with an empty rifle.
    if (!isNear && CheckReload()) co_return;
    SoundManager::Play_SFX(kZoomSound);
    SniperViewManager::ZoomMode(!isNear);
}
void GUI_Sniper::OnClickVision() {
    SoundManager::Play_SFX(kVisionSound);
    ShowVision(!SniperViewManager::IsVisionMode);
}

// Bullets

void GUI_Sniper::ShowBullets() {
    const auto bullets = SniperViewManager::GetBullets();
    const auto show = [](Label* label, std::int64_t count) {
        constexpr std::uint32_t kRed = 0xEE252D, kWhite = 0xFFFFFF;
        label->text = Util::MakeAmountString(count);
        label->color = Util::MakeRGBToColor(count < 1 ? kRed : kWhite);
    };
    show(_lbl_Bullet, bullets.loaded);
    show(_lbl_BulletMaxcount, bullets.reserve);
    Show(_btn_Reload_Shop, bullets.AreGone());
    Show(_lbl_BulletBuyInfo, bullets.AreGone());
    Show(_ReloadAnim, bullets.loaded < 1);
}
// Tells Zoom whether to stay out of the scope. A full magazine doesn't prevent zooming, a running
// reload does. A partly filled one, say 3 of 5 with no reload running, doesn't either, unless the
// bullets are gone, in which case the shop for them opens.
bool GUI_Sniper::CheckReload() {
    const auto bullets = SniperViewManager::GetBullets();
    if (bullets.loaded >= bullets.magazine) return false;
    if (SniperViewManager::IsReloading()) return true;
    if (!bullets.AreGone()) return false;
    OnClickBulletShop();
    return true;
}
void GUI_Sniper::OnClickReload() {
    const auto bullets = SniperViewManager::GetBullets();
    if (bullets.loaded >= bullets.magazine || SniperViewManager::IsReloading()) return;
    // A true result ends the click here. Otherwise the player is taken out of the scope first, and
    // then the bullet shop opens.
    if (SniperViewManager::CheckReloadAndPlay(0)) return;
    if (SniperViewManager::IsZoomIn()) SniperViewManager::ZoomMode(false);
    OnClickBulletShop();
}
void GUI_Sniper::OnClickBulletShop() {
    const auto toGoldShop = [] {  // the shop opens once the player has left the scope
        // Set before the window closes, because OnClosed calls CloseSniperView. Neither lambda
        // captures this window, so both can run after it has gone.
        SniperViewManager::SetCloseCallBack([] { GUI_ShopWindow::OpenTabGroup(GroupCode::GOLD_SHOP); });
        if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_Sniper>();
    };
    Open<GUI_ItemBuyPopup>({.resource = EnumResourcePoint::CommanderRifleBullet,
                            .itemKind = Defines::SNIPER_RIFLE_BULLET_ITEM_KIND,
                            .cbGoldShop = toGoldShop});
}
void GUI_Sniper::ShotBullet() {
    AnimatorExtension::Play(_BulletAnim, "fx_ui_sniper_bullet_icon_active", true,
                            {*this, [this](bool) { _BulletAnim->play("fx_ui_sniper_bullet_icon_idle"); }});
}

// Level and hero

void GUI_Sniper::ShowLevel(bool animated) {
    // Drawn before the tower is looked up, so the hero panel is filled even without the building.
    hero->Show(COMMON_SNIPERMODE::BUFF_HERO_KIND, Util::kSniperEffects);
    const auto tower = User::BuildingContainer().FindBuilding(eBuildingKind::SNIPERMODE);
    if (!tower) return;
    const std::int64_t level = tower->BuildingLevel;
    // The exchange comes first in the condition, so the level is stored even in a silent draw;
    // otherwise the next animated draw would celebrate an old level.
    if (std::exchange(m_level, level) != level && animated) {
        AnimatorExtension::Play(_LevelUpAnim, "fx_ui_sniper_levelup_start", true,
                                {*this, [this](bool) { _LevelUpAnim->play("fx_ui_sniper_levelup_idle"); }});
    }
    _lbl_Level->text = Util::MakeAmountString(level);
    const std::int64_t points = User::ResourcePointContainer().GetAmount(EnumResourcePoint::CommanderSniperPoint);
    const bool isMore = std::exchange(m_points, points) != points && animated;
    // If the points are unchanged in an animated draw, neither line applies and an effect already
    // running goes on.
    if (isMore || !animated) Show(_ExpUpAnim, false);
    if (isMore) Show(_ExpUpAnim, true);  // restarts its particles
    const auto* const row = COMMON_SNIPER_LV_INFO::Instance().GetTABLE(level);
    if (row) ShowModePoints(*_pro_ExpBar, *_lbl_Exp, points, row->ExperiencePointMAX);
}
void GUI_Sniper::OnProgress() {  // the answer to a shot may come after the player has zoomed out
    if (!m_isNear) ShowLevel(true);
}
void GUI_Sniper::OnClickRewardInfo() {
    Open<GUI_ContentsRewardPopup>({GUI_ContentsRewardPopup::ContentsType::Sniper});
}
void GUI_Sniper::OnClickCharacterInfo() {
    Open<GUI_SniperLvGradePopup>({ObjID(EnumCategory::Hero, COMMON_SNIPERMODE::BUFF_HERO_KIND)});
}

// Hits

void GUI_Sniper::PlayKillMark(const std::string& state) {
    _killMarkAnim->play(state);
}
void GUI_Sniper::ShotTarget() {
    PlayKillMark("fx_ui_sniper_kill_hit");
}
// Shows a notice for a limited time. Callers stop their earlier run first: with kills at 0 and 2
// seconds, the first run would otherwise hide the second notice at 3 seconds instead of 5.
Routine GUI_Sniper::ShowFor(Ref<SceneObject> notice, double time) {
    notice->setActive(true);
    co_await seconds(time);
    // Checked again, as the object may be gone after the wait.
    if (notice) notice->setActive(false);
}
void GUI_Sniper::KillTarget(const SniperHit& hit) {
    // Stays set until OnItems or OnResources has found the reward. While it is set, item changes
    // are read as belonging to this kill.
    m_killed = hit.unit;
    if (const auto* const enemy = EnemyOf(hit.unit)) {
        // OnCombo multiplies this value, so it has to be set before the combo of the same shot
        // arrives.
        m_expPoint = enemy->ExpPoint;
        _lbl_ExpEffect->text = "EXP +" + Util::MakeAmountString(m_expPoint);
        m_exp.stop();
        m_exp = run(ShowFor(*_ExpEffect_Root, kNotice));
    }
    if (hit.isCritical) {
        // Until the animation ends, this keeps OnCombo from replacing the headshot mark with its
        // own.
        m_isHeadShot = true;
        AnimatorExtension::Play(_killMarkAnim, "fx_ui_sniper_kill_headshot", true,
                                {*this, [this](bool) {
                                     m_isHeadShot = false;
                                     PlayKillMark("fx_ui_sniper_kill_idle");
                                 }});
    } else {
        PlayKillMark("fx_ui_sniper_kill_nomal");
    }
    // A user ID of 0 means no notice about a guild member.
    if (hit.userID == 0) return;
    // Only stored here; ShowStage runs it in the wide view. A later kill with a user ID replaces
    // one still waiting.
    m_guildNotice = [this] {
        m_member.stop();
        m_member = run(ShowFor(*go_GuildMemberNotice, kNotice));
    };
}
void GUI_Sniper::TargetAnnihilation(std::int64_t kind) {
    // Waits for the wide view like the guild notice. The kind is copied into the function, as the
    // parameter is gone by then.
    m_annihilated = [kind] { Open<GUI_Sniper_Annihilation>({kind}); };
}

void GUI_Sniper::OnAnswered(const proto::GS_SNIPERMODE_SHOT_ACK*, const IPACKET_ERROR*) {
    // Neither argument is read: the manager learns that an answer has come, whatever it says.
    SniperViewManager::OnShotAnswered();
}
void GUI_Sniper::OnCombo(const DATA_BASE_INFO_SNIPERMODE& shot) {
    const std::int64_t combo = shot.ComboCnt;
    const bool isNew = std::exchange(m_combo, combo) != combo;
    const auto* const row = COMMON_SNIPERMODE::Instance().GetCOMBOTABLE(combo);
    // A new count needs a row in the combo table to be shown. An unchanged count above 0 is shown
    // without one, but then with no experience.
    const bool isShown = combo > 0 && (row || !isNew);
    _goComboIcon->setActive(isShown && isNew && !m_isHeadShot);
    _goComboRoot->setActive(isShown);
    if (isNew && !m_isHeadShot) PlayKillMark("fx_ui_sniper_kill_idle");
    if (!isShown) return;
    _lbl_ComboCnt->text = Util::MakeAmountString(combo);
    if (!isNew) {
        _lbl_ComboExp->text = "EXP + 0";
        return;
    }
    // A row is certain here, since a new count without one has already returned. The product is
    // cut to a whole number: a factor of 0.5 on 25 points gives 12.
    const auto points = static_cast<std::int64_t>(row->ExpPoint * static_cast<float>(m_expPoint));
    _lbl_ComboExp->text = Util::TextFormat("COMMON_UI_SNIPERMODE_EXP", Util::MakeAmountString(points));
    // After a headshot the combo's text still appears, but its mark and icon are left out.
    if (m_isHeadShot) return;
    AnimatorExtension::Play(_killMarkAnim, "fx_ui_sniper_kill_combo_" + Util::MakeAmountString(combo), true,
                            {*this, [this](bool) {
                                 PlayKillMark("fx_ui_sniper_kill_idle");
                                 _goComboIcon->setActive(false);
                             }});
}
void GUI_Sniper::OnNetwork(const REFRESH_NETWORK_STATE& state) {
    _netStateIcon->setActive(state.PingState != EnumPingState::Normal);
}

// Rewards for a kill

void GUI_Sniper::OnItems(const DATA_BASE_INFO_ITEM& changed) {
    // With no kill waiting for its reward, an increase in bullets is taken as a purchase and
    // confirmed with a toast; other changes are ignored.
    if (m_killed.IsEmpty()) {
        const auto bought =
            changed.m_diffamount.find(ObjID::MakeContentID(EnumCategory::Item, Defines::SNIPER_RIFLE_BULLET_KIND));
        const auto* const item = COMMON_ITEM_INFO::Instance().GetTABLE(Defines::SNIPER_RIFLE_BULLET_ITEM_KIND);
        if (bought == changed.m_diffamount.end() || bought->second < 1 || !item) return;
        const std::int64_t count = item->Properties.empty() ? 0 : item->Properties.front().Value1();
        ToastMessage::Show(Util::TextFormat("COMMON_SYSTEM_MESSAGE_BUYING_COMPLETE", Util::Text(item->Name), count));
        return;
    }
    const auto* const enemy = EnemyOf(m_killed);
    if (!enemy) return;
    for (const auto& [content, more] : changed.m_diffamount) {
        const EnumCategory category = ObjID::GetCategory(content);
        // Skips decreases, such as a package that has just been used up, and content that is
        // neither item nor package.
        if (more < 1 || (category != EnumCategory::Item && category != EnumCategory::Package)) continue;
        // The enemy's table lists the packages it gives. Content outside that list is therefore
        // taken as what came out of one: it is shown, and clearing m_killed ends the wait.
        if (std::ranges::find(enemy->Reward, content, &ObjID::ContentID) == enemy->Reward.end()) {
            m_killed = {};
            return ShowReward(GUI_Utility::GetItemSpriteName(content), more, GUI_Utility::GetItemPointCout(content));
        }
        // Listed content is the package itself. It is looked up in the inventory to get the ID
        // that the request needs, and m_killed stays set so that the next change can be shown.
        const auto package = User::InventoryContainer().Find(
            [&](const ItemObj& item) { return item.MyObjID.ContentID() == content && item.Count() > 0; });
        if (!package) continue;
        SendHandle::SendGS_INVEN_USE_PACKAGE_REQ(package->MyObjID, more);  // the package's contents arrive next
        return;
    }
}
void GUI_Sniper::OnResources(const DATA_BASE_INFO_RESOURCEPOINT& changed) {
    const auto* const enemy = m_killed.IsEmpty() ? nullptr : EnemyOf(m_killed);
    if (!enemy) return;
    // Collects the resource kinds inside the enemy's UnPackage rewards, so that a resource gained
    // for another reason isn't shown as the reward.
    std::vector<std::uint64_t> promised;
    for (const ObjID& reward : enemy->Reward) {
        if (reward.Category() != EnumCategory::UnPackage) continue;
        const auto* const package = COMMON_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()));
        if (!package) continue;
        for (const ObjValue& content : package->Properties) promised.push_back(ObjID::GetKIND(content.ContentID));
    }
    for (const auto& [kind, more] : changed.m_diffamount) {
        const bool isBullet =
            kind == EnumResourcePoint::CommanderRifleBullet || kind == EnumResourcePoint::ItemRifleBullet;
        // Bullets are left out even when promised, because their number also changes through
        // shooting, reloading and buying.
        if (more < 1 || isBullet || std::ranges::find(promised, static_cast<std::uint64_t>(kind)) == promised.end()) {
            continue;
        }
        // Ends the wait, so later changes aren't taken for this kill's reward. The loop doesn't
        // need it any more, as the promised kinds are already collected.
        m_killed = {};
        ShowReward(GUI_Utility::GetResourceSpriteName(kind), more, "");
    }
}
void GUI_Sniper::ShowReward(std::string_view sprite, std::int64_t count, const std::string& points) {
    Util::SpriteTo(rewardObj->spr_item, sprite);
    Show(rewardObj->lbl_Cnt, count > 0);
    rewardObj->lbl_Cnt->text = Util::MakeAmountString(count);
    // Resources pass an empty text, which hides the point display.
    rewardObj->pointRoot->setActive(!points.empty());
    rewardObj->lbl_PointCnt->text = points;
    rewardObj->slotObj->setActive(true);
}

// Counts the animals up to a maximum. Each count has its own text; from the maximum on, the text is random.
void GUI_Sniper::HuntingToSniperMode() {
    const auto& table = CLIENT_STATIC_TERRITORY_CUTSCENE_INFO::Instance();
    const int most = CLIENT_STATIC_TERRITORY_CUTSCENE_INFO::MAX_HUNTING_COUNT;
    // Stops at the maximum: with a maximum of 5, the sixth call leaves the count at 5.
    if (LocalData::SniperHuntingCount < most) LocalData::SniperHuntingCount = LocalData::SniperHuntingCount + 1;
    const auto words = table.GetContainerHUNTING(LocalData::SniperHuntingCount);
    // Has to come before the choice below, where size() - 1 of an empty list would wrap around to
    // a huge index.
    if (words.empty()) return;
    // Below the maximum the last entry for the count is taken; at the maximum each call draws one
    // of the entries at random.
    const std::size_t which = LocalData::SniperHuntingCount == most ? RandomBelow(words.size()) : words.size() - 1;
    _lbl_HuntingNotice->text = Util::Text(words[which].Textkey);
    m_hunting.stop();
    m_hunting = run(ShowFor(*go_HuntingNotice, kNotice));
}

static const Named<GUI_Sniper> s_named;

}  // namespace game
