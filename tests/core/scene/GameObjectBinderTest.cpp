/*
 * Checks how binders fill the members of plain objects and how they find each other and named
 * objects in a scene tree. A page gets its binder once through SetBinder, which runs one hook
 * before the members are bound and one after. The tree searches look at the nearest binders only,
 * so a deeper one is reached by a path of names.
 */
#include <gtest/gtest.h>

#include "core/scene/GameObjectBinder.h"
#include "engine/Test.h"
#include "engine/Widgets.h"

namespace {
using namespace game;

// The title records the order of the hooks: the first adds " page" only while the label is still
// unbound, and the second needs the bound label to write the title into it.
struct Page : BaseClassOnGameObjectBinder {
    std::string title;
    engine::Bound<engine::Label> lblTitle{"lblTitle"};
    void OnPreBinding(GameObjectBinder&) override { title += lblTitle ? " too late" : " page"; }
    void OnPostBinding(GameObjectBinder&) override { lblTitle->text = title; }
};
struct Row {
    engine::Bound<engine::Label> lblCount{"lblCount"};
};

TEST(GameObjectBinder, FillsPlainObjects) {
    auto& binder = (new engine::SceneObject("part"))->add<GameObjectBinder>();
    const auto page = GameObjectBinder::Create<Page>();
    EXPECT_FALSE(page->SetBinder(nullptr));
    page->title = "first";
    EXPECT_TRUE(page->SetBinder(&binder));
    EXPECT_EQ(binder.FindComponent<engine::Label>("lblTitle")->text, "first page");
    // Setting the same binder again is accepted, but another one is refused and the first stays in
    // place.
    EXPECT_TRUE(page->SetBinder(&binder));
    EXPECT_FALSE(page->SetBinder(&(new engine::SceneObject("other"))->add<GameObjectBinder>()));
    EXPECT_EQ(page->RootBinder(), &binder);

    Row row;
    binder.ApplyBoundGameObjectGroup(row);
    EXPECT_EQ(&row.lblCount->object(), binder.FindGameObject("lblCount"));
    EXPECT_EQ(binder.CreateBoundGameObjectGroup<Row>()->lblCount, row.lblCount);
    // A page that was not made by Create throws when it gets a binder.
    EXPECT_THROW(Page().SetBinder(&binder), std::logic_error);
    engine::reset();
}

TEST(GameObjectBinder, KnowsTheNearestAboveAndBelow) {
    auto& window = *new engine::SceneObject("window");
    auto& top = window.add<GameObjectBinder>();
    auto& page = window.findOrMake("pages/page").add<GameObjectBinder>();
    // The objects "pages" and "rows" between the binders have none themselves, so the searches
    // have to pass through them.
    auto& row = window.findOrMake("pages/page/rows/row").add<GameObjectBinder>();
    row.m_binderID.value = "first";
    EXPECT_EQ(top.GetChildBinders(), std::vector{&page});
    // The path goes one binder down with each name. A step matches the object's name, as with
    // "page", or the binder's own ID, as with "first".
    EXPECT_EQ(top.GetBinderInChildren({"page", "first"}), &row);
    EXPECT_EQ(top.GetBinderInChildren({"first"}), nullptr);
    EXPECT_EQ(row.ParentBinder(), &page);
    EXPECT_EQ(top.ParentBinder(), nullptr);
    EXPECT_EQ(row.FindTopHierarchyBinder(), &top);

    auto& first = window.findOrMake("slots0");
    auto& second = window.findOrMake("slots1");
    // There is no object called "slots", so the numbered ones from 0 on are collected. An object
    // with the bare name counts as a list of one, which is why "pages" has an index 0 but no index
    // 1.
    EXPECT_EQ(top.FindGameObjects("slots"), (std::vector{&first, &second}));
    EXPECT_EQ(top.FindGameObjects("pages"), std::vector{&window.findOrMake("pages")});
    EXPECT_TRUE(top.FindGameObjects("none").empty());
    EXPECT_EQ(top.FindGameObject("slots", 1), &second);
    EXPECT_EQ(top.FindGameObject("pages", 0), &window.findOrMake("pages"));
    EXPECT_EQ(top.FindGameObject("pages", 1), nullptr);
    engine::reset();
}

}  // namespace
