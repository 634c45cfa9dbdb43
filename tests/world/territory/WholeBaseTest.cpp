// What must hold for everything that stands in the home base.
#include "TerritoryFixture.h"
#include "engine/Application.h"
#include "engine/Assets.h"

namespace game {
namespace {

// Come() and Go() are a pair: what the first one brings in, the second one removes together with
// the windows that were opened meanwhile. Traces() and Complaints() then tell whether something
// stayed or went wrong.
struct WholeBase : TerritoryFixture {
    WholeBase() {
        LoadSample<COMMON_BUILDING_INFO>("[TABLE]\nKIND  Level\n304   1");  // the depot
        setAssetsFolder(oldAssets);
        EXPECT_TRUE(Until(&StageManager::IsUpdateState));  // that state is reported in the log
        step();
        // Drops what the start has logged, so that Complaints() tells only of what a test does.
        takeLog();
    }
    static Ref<SceneObject> Come() {
        // A copy is put up, since Go() destroys what it gets and the resource is needed again for
        // the next round.
        const Ref<SceneObject> root = dynamic_cast<SceneObject*>(loadResource("@TerritoryRoot"))->clone();
        // The fixture has entered the container before this root was there, so it is entered again
        // now that the views exist.
        WTerritoryObjContainer::Enter();
        pass(1);
        return root;
    }
    static void Go(const Ref<SceneObject>& root) {
        // The container is left while the views still exist, and only then are they destroyed. The
        // passes of time let endings run out before the displays are cleaned up, as leftovers
        // would show in Traces().
        WTerritoryObjContainer::Leave();
        destroy(*root);
        MessageBox::RemoveAll();
        ToastMessage::RemoveAll();
        pass(5);
        GUIScene::Instance()->CleanUpAllDisplays();
        GUIScene::WorldGUIManager()->CleanUpAllHUDs();
        pass(1);
    }
    static std::vector<std::size_t> Traces() {
        // Two results are compared place by place, so the order of the counts must stay the same.
        // A difference shows by its index which count has changed.
        const Running now = engine::running();
        return {now.routines, now.timers, now.tweens, GameEventHandler::Instance().Dispatcher().ListenerCount(),
                GameEventHandler::Instance().Updater().ListenerCount()};
    }
    static std::string Complaints() {
        std::string lines;
        // Taking the log empties it, so a line is reported once, by the first call after it was
        // written.
        for (const std::string& line : takeLog()) {
            const auto has = [&](std::string_view text) { return line.find(text) != line.npos; };
            if (has("any text group") || has("no plugin")) continue;
            lines += line + '\n';
        }
        return lines;
    }
};

TEST_F(WholeBase, ObeysAnyOrderAndLeavesNothingBehind) {
    std::vector<std::size_t> traces;
    // The first round only records its traces, since things that are made once on first use would
    // look like leftovers. The second round must end with the same counts.
    for (const bool isAgain : {false, true}) {
        const Ref<SceneObject> root = Come();
        std::vector<Ref<WOViewTerritory>> views;
        // The views are held by Refs in a list of our own, so the loop doesn't depend on what
        // orders do to the container.
        for (WOViewTerritory* const view : WTerritoryObjContainer::All()) views.emplace_back(view);
        EXPECT_GT(views.size(), 40u);
        for (const auto& view : views) {
            SCOPED_TRACE(view->object().name);
            view->object().send("OnClick");
            for (int order = 1; order <= static_cast<int>(eWorldObjectOrder::BuildingSuppressionLock); ++order) {
                view->OnOrder(static_cast<eWorldObjectOrder>(order));
            }
            step();
            EXPECT_EQ(Complaints(), "");
            const ObjID id = view->OID();
            // Done after the view has had its orders, so views later in the list are tried with
            // more buildings in place.
            if (id.Category() == EnumCategory::Building) Build(static_cast<eBuildingKind>(id.KIND()), 1);
        }
        Go(root);
        EXPECT_EQ(Complaints(), "");
        EXPECT_TRUE(WTerritoryObjContainer::All().empty());
        if (isAgain) EXPECT_EQ(Traces(), traces);
        traces = Traces();
    }
}

// A view that reacts to touches must also have a place for the finger. The views listed here have none, since they only
// carry plates or move what belongs to them.
TEST_F(WholeBase, CanBeTouchedWhereATouchMeansSomething) {
    const Ref<SceneObject> root = Come();
    std::set<std::string> untouchable;
    for (const WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        // A class is listed as soon as one of its views has no collider. The set sorts the names
        // and drops repeated ones, so the expected text is in alphabetical order, with a blank
        // behind each name.
        if (view->object().getAll<Collider>(true).empty()) untouchable.insert(plainName(typeid(*view)));
    }
    std::string names;
    for (const std::string& name : untouchable) names += name + " ";
    EXPECT_EQ(names,
              "CastleTalk DamCVTO HarborCVTO PuppetView RunwayCVTO TerritoryCutSceneManager TerritoryEmotion_Animal "
              "TerritoryEmotion_Bomb TerritoryEmotion_Car TerritoryEmotion_Cleaner TerritorySeason "
              "TerritoryUnitManager ");
    Go(root);
}

}  // namespace
}  // namespace game
