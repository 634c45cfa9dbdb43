/*
 * Plays the sniper mode with the test as the server: Come states which targets there are,
 * LookAtTarget brings the scope onto one, Tap shoots, and the requests that follow are compared
 * with the sample tables. The game counts a hit itself before the server answers, so several tests
 * deal with what holds between a shot and its answer. Bullets, targets and the open view are kept
 * in static managers, which the fixture fills at the start and closes at the end. Most actions
 * take time, hence the waits between them.
 */
#include "core/events/Raise.h"
#include "data/tables/CLIENT_PRODUCT_GUIDE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_SNIPERMODE.h"
#include "events/ClientEvents.h"
#include "net/answer/GS_SNIPERMODE.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/GS_SNIPERMODE.h"
#include "platform/shop/PaymentManager.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/items/GUI_ItemBuyPopup.h"
#include "ui/modes/GUI_Sniper.h"
#include "ui/modes/GUI_SniperHeadupWindow.h"
#include "ui/modes/GUI_Sniper_Annihilation.h"
#include "world/modes/CameraComponent_SniperView.h"
#include "world/modes/SniperView_Unit.h"
#include "world/territory/TerritoryFixture.h"

namespace game {
namespace {

// Has to be a KIND in [ENEMYTABLE] below; the marks are found by it too.
constexpr std::int64_t kEnemy = 7;
// The row of [TRAFFICTABLE]. Its lines way_01 and way_02 are the routes 0 and 1 given to Come.
constexpr std::uint64_t kWay = 1;

struct Sniper : TerritoryFixture {
    Sniper() {
        LoadSample<COMMON_SNIPERMODE>(R"(
            [CONST]
            DEFAULT_SCOP_VOLUME  4
            RELOADDELAYTIME      1
            [TRAFFICTABLE]
            KIND  TrafficLineAsset
            1     way_01,way_02
            [ENEMYTABLE]
            LV  KIND  HP  UnitAssetName  ExpPoint  PlaySpeed  Reward
            1   7     3   enemy_01       20        1          (Package.5:1)
            [WEAPONTABLE]
            KIND  Damage  CriticalDamage  MaxBullet
            1     2       3               10
            [COMBOTABLE]
            KIND  ExpPoint
            2     0.5
        )");
        LoadSample<COMMON_ITEM_INFO>(R"(
            [TABLE]
            KIND   Properties
            92001  (Resource.20:1)
        )");
        // 3 of the 10 that fit, which leaves room for 7.
        Give(EnumResourcePoint::CommanderRifleBullet, 3);
        // Without breath the scope stays still, so that a shot at the middle of the screen hits
        // every time.
        Scope().BreathSize = 0;
        Come({{3, 0}});
        SniperViewManager::Activate(true);
        Pass(0.2);
    }
    // No step follows here, so the flag is put down by hand and the next test begins outside the
    // view.
    ~Sniper() override {
        SniperViewManager::Activate(false);
        SniperViewManager::IS_SNIPER_VIEW = false;
    }
    // Sends targets, each with its hit points and the number of its route.
    static void Come(const std::vector<std::pair<std::int64_t, std::int64_t>>& targets) {
        answer::INFO_SNIPERMODE group{.GroupKIND = 1};
        for (const auto& [hitPoints, way] : targets) {
            // The route's row takes the place of the category in the content ID; hit points and
            // line follow as the two values. The tests read the hit points back with Value1.
            group.Units.push_back(ObjID(ObjID::MakeContentID(static_cast<EnumCategory>(kWay), kEnemy), hitPoints, way));
        }
        // Each call gives the whole group as the server knows it, not an addition to the last one.
        Own(eBuildingKind::SNIPERMODE, eBuildingStatus::Enable, 0,
            ToBytes(answer::INFO_BUILDING_DESC_SNIPERMODE{.SniperModes = {group}}));
    }
    static void Pass(double time) {
        for (; time > 0; time -= 0.1) step(0.1);
    }
    CameraComponent_SniperView& Scope() { return GameCameraController::Find<CameraComponent_SniperView>(); }
    // Goes in by the target's mark, as a player would, with up to 100 steps for the zoom. The 4
    // seconds after it let the view come to rest on the target.
    void LookAtTarget() {
        SniperViewManager::OnClickHeadUpIcon(kEnemy);
        for (int i = 0; i < 100 && !SniperViewManager::IsZoomIn(); ++i) step(0.1);
        ASSERT_TRUE(SniperViewManager::IsZoomIn());
        Pass(4);
    }
    // The middle of the screen is where the scope aims. The step lets the shot take effect before
    // a test looks for its request.
    static void Tap() { GameCameraController::OnClickProc(screenSize() / 2.0f), step(); }
};

TEST_F(Sniper, ShootsWhatItsMarkLeadsTo) {
    GameCameraController::CurCamComponet()->IgnoreBoundControl = true;
    GameCameraController::SetPosition({-1024, 0, 0});
    step();
    const auto marks = Opened<GUI_SniperHeadupWindow>();
    ASSERT_TRUE(marks && marks->Icon(kEnemy));
    LookAtTarget();
    EXPECT_FALSE(marks->Icon(kEnemy)) << "no marks in the scope";
    Tap();
    const auto* const hit = Asked<proto::GS_SNIPERMODE_SHOT_REQ>();
    ASSERT_TRUE(hit);
    // 3 hit points less the weapon's damage of 2. A critical hit would take 3 and leave none.
    EXPECT_EQ(ObjID(hit->TargetUnit()).Value1(), 1) << "the hit points that are left";
    Tap();
    EXPECT_TRUE(HasAskedNothing()) << "the barrel is still up";

    Pass(3);
    // Turns the scope away from the target so that the next shot goes wide.
    Scope().OnDrag(false, {400, 0});
    Pass(3);
    Tap();
    EXPECT_TRUE(HasAskedNothing()) << "a miss before the answer";
    // While the first shot waits for its answer, a miss isn't sent. Once that is settled, even by
    // a refusal, the next miss is sent with an empty target.
    Refuse(ePACKET_ID::GS_SNIPERMODE_SHOT_ACK, 1);
    Pass(3);
    Tap();
    const auto* const miss = Asked<proto::GS_SNIPERMODE_SHOT_REQ>();
    ASSERT_TRUE(miss);
    EXPECT_TRUE(ObjID(miss->TargetUnit()).IsEmpty());
}

TEST_F(Sniper, LooksNowhereElseForASmallMoveNearTheHorizon) {
    LookAtTarget();
    CameraComponent_SniperView& scope = Scope();
    scope.OnDrag(false, {0, 5000});
    Pass(3);
    // Angles just above the horizon may be given as nearly 360. The remainder turns 359 into -1,
    // so the view can be compared across the horizon.
    const auto pitch = [&] { return std::remainder(toEuler(scope.object().rotation()).x, 360.0f); };
    ASSERT_LT(pitch(), 1);
    Tap();  // the recoil lifts the view
    scope.OnPress(true, {}, 0);
    // One pixel, after the recoil has carried the view up: the drag must go on from there and not
    // throw the view to another angle.
    scope.OnDrag(false, {0, 1});
    Pass(3);
    EXPECT_LT(pitch(), 1);
}

TEST_F(Sniper, ShootsNobodyTwice) {
    Come({{3, 0}, {3, 1}});
    Pass(0.5);
    const auto count = [] {
        std::size_t targets = 0;
        for (const SceneObject* const root : rootObjects()) targets += root->getAll<SniperView_Unit>().size();
        return targets;
    };
    ASSERT_EQ(count(), 2u);
    const Ref<SniperView_Unit> target = findFirst<SniperView_Unit>();
    // Shoots at the collider directly, without the scope. Two shots of 2 are enough for 3 hit
    // points: 3, 1, then down.
    for (int shots = 0; shots < 2; ++shots)
        target->object().getAll<MeshColliderApplyer>().front()->onShot(
            *target->object().getAll<MeshColliderApplyer>().front());
    Pass(3);
    ASSERT_EQ(count(), 1u);
    // This list knows of the first shot alone and still gives the target 1 hit point. With the
    // second shot unanswered it must not bring the target back.
    Come({{1, 0}, {3, 1}});  // the answer to the first shot
    Pass(3);
    EXPECT_EQ(count(), 1u);
    // With no shot left open, the server's list counts again, and the target returns with its 1
    // hit point.
    for (int shots = 0; shots < 2; ++shots) Refuse(ePACKET_ID::GS_SNIPERMODE_SHOT_ACK, 1);
    Come({{1, 0}, {3, 1}});
    Pass(1);
    EXPECT_EQ(count(), 2u) << "the server has refused the second one";
}

TEST_F(Sniper, TellsThatAllAreDownOnceHeLooksUp) {
    LookAtTarget();
    for (int shots = 0; shots < 2; ++shots) {
        Tap();
        EXPECT_FALSE(ObjID(Asked<proto::GS_SNIPERMODE_SHOT_REQ>()->TargetUnit()).IsEmpty()) << shots;
        // The barrel has to come down before the next shot; a tap too early would send nothing.
        Pass(3);
    }
    EXPECT_EQ(Opened<GUI_Sniper_Annihilation>(), nullptr);
    // Inside the scope the same button leads back out.
    Opened<GUI_Sniper>()->_btn_ZoomIn->click();
    Pass(0.3);
    EXPECT_TRUE(Opened<GUI_Sniper_Annihilation>());
    Pass(3);
    Opened<GUI_Sniper>()->_btn_Close->click();
    Pass(3);
    EXPECT_FALSE(SniperViewManager::IS_SNIPER_VIEW);
    EXPECT_EQ(Opened<GUI_Sniper>(), nullptr);
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
}

TEST_F(Sniper, LeadsToAProductOnceHeHasLeft) {
    // The guide row below names hero 7 and product 91. Hero, package and an open store all have to
    // be there for the guide to offer its button.
    LoadSample<COMMON_HERO_INFO>("[DEFAULT]\nKIND\n7");
    LoadSample<CLIENT_PRODUCT_GUIDE_INFO>(
        "[TABLE]\nKIND UI_Kind HeroKind ProductKind NotiText DefaultGuide\n1 4 7 (91) (more) 1");
    PaymentManager::PackageShop().Add({.row = {.CASHPACK_KIND = 91}});
    PaymentManager::SetReadyStore(true);
    LookAtTarget();
    Opened<GUI_Sniper>()->_btn_ZoomIn->click();
    Pass(0.3);
    Opened<GUI_ToolTip_Character>()->go_Notitext[0].btn_Move->click();
    // The click first leaves the sniper view. The shop must not open until that is done.
    EXPECT_FALSE(LedTo("GUI_ShopWindow"));
    Pass(3);
    EXPECT_TRUE(LedTo("GUI_ShopWindow"));
    // The payment manager is static, and its package and open store would reach later tests.
    PaymentManager::Reset();
}

TEST_F(Sniper, MeetsWhoeverComesMeanwhile) {
    const auto count = [] {
        std::size_t targets = 0;
        for (const SceneObject* const root : rootObjects()) targets += root->getAll<SniperView_Unit>().size();
        return targets;
    };
    Raise(CUTSCENE_STATE_CHANGE{true});
    Come({{3, 0}, {3, 1}});
    Pass(0.5);
    EXPECT_EQ(count(), 0u) << "nobody walks through a story scene";
    Raise(CUTSCENE_STATE_CHANGE{false});
    // No step in between: the end of the scene itself brings in those who were held back.
    EXPECT_EQ(count(), 2u);
}

TEST_F(Sniper, IsTornAwayWithoutATrace) {
    LookAtTarget();
    // Comes while the scope is still in use, so the view has to clear up without zooming out
    // first.
    SniperViewManager::Activate(false);  // as when the connection is lost
    Pass(1);
    EXPECT_FALSE(SniperViewManager::IS_SNIPER_VIEW);
    EXPECT_FALSE(GUIScene::Instance()->HiddenMainMenuGroup());
}

TEST_F(Sniper, LoadsWhatTheReserveHas) {
    LookAtTarget();
    // One item 92001 stands for one bullet, by its property Resource.20:1.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 92001, 5), .Count = 4}}});
    EXPECT_EQ(SniperViewManager::GetBullets().reserve, 4);
    Give(EnumResourcePoint::CommanderRifleBullet, 0);
    Pass(3);
    const auto* const load = Asked<proto::GS_INVEN_USE_RESOURCE_REQ>();
    ASSERT_TRUE(load);
    // With an empty rifle loading starts without a tap. 10 would fit, but the reserve has 4.
    EXPECT_EQ(load->Count(), 4);
}

TEST_F(Sniper, LoadsOrBuysAtATap) {
    LookAtTarget();
    const auto& window = *Opened<GUI_Sniper>();
    EXPECT_FALSE(window._btn_Reload_Shop->active());
    window._btn_Reload->click();
    step();
    ASSERT_TRUE(Opened<GUI_ItemBuyPopup>()) << "there is no reserve";
    Opened<GUI_ItemBuyPopup>()->Close();
    Pass(3);
    EXPECT_FALSE(SniperViewManager::IsZoomIn());
    EXPECT_TRUE(HasAskedNothing());

    LookAtTarget();
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 92001, 5), .Count = 9}}});
    window._btn_Reload->click();
    // The second click comes before any answer and must not send a second request.
    window._btn_Reload->click();
    Pass(3);
    const auto* const load = Asked<proto::GS_INVEN_USE_RESOURCE_REQ>();
    ASSERT_TRUE(load);
    // 3 of 10 are loaded, so 7 are taken from the 9.
    EXPECT_EQ(load->Count(), 7) << "more than that doesn't fit";
    EXPECT_TRUE(HasAskedNothing());

    // The reserve is used up as well. With nothing loaded either, the button to the shop appears.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 92001, 5)}}});
    Give(EnumResourcePoint::CommanderRifleBullet, 0);
    step();
    ASSERT_TRUE(window._btn_Reload_Shop->active());
    window._btn_Reload_Shop->click();
    step();
    EXPECT_TRUE(Opened<GUI_ItemBuyPopup>());
}

TEST_F(Sniper, ShowsWhatAKillBrings) {
    const ObjID package(EnumCategory::Package, 5, 1);
    LookAtTarget();
    const auto& window = *Opened<GUI_Sniper>();
    // The first shot leaves 1 hit point and no combo; the second one kills and brings the package.
    for (const int combo : {0, 2}) {
        Tap();
        ASSERT_TRUE(Asked<proto::GS_SNIPERMODE_SHOT_REQ>());
        answer::GS_SNIPERMODE_SHOT_ACK answer{.ComboCnt = combo};
        if (combo > 0) answer.Rewards = {{.ItemID = package, .Count = 1}};
        Answer(answer);
        step();
        EXPECT_EQ(window._goComboRoot->active(), combo > 0);
        // Waits for the barrel between the shots, but not after the last, so that the labels are
        // read while they still show.
        if (combo == 0) Pass(3);
    }
    EXPECT_EQ(window._lbl_ComboCnt->text, "2");
    EXPECT_EQ(window._lbl_ExpEffect->text, "EXP +20");

    const auto* const unpack = Asked<proto::GS_INVEN_USE_PACKAGE_REQ>();
    ASSERT_TRUE(unpack) << "he needn't open it himself";
    // The slot stays hidden until the contents arrive, and then shows those and not the package.
    EXPECT_FALSE(window.rewardObj->slotObj->active());
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Items = {{.ItemID = ObjID(EnumCategory::Item, 8, 2), .Count = 3}}});
    step();
    EXPECT_TRUE(window.rewardObj->slotObj->active());
    EXPECT_EQ(window.rewardObj->lbl_Cnt->text, "3");
}

}  // namespace
}  // namespace game
