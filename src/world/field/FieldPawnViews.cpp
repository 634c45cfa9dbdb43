/*
 * Matches the views in m_views with two sets of records in each frame: private pawns and guild
 * bookmarks. update first removes views whose record is gone or may not be seen, then Keep makes
 * the missing ones. Changes to a record that already has a view come through the listeners set in
 * awake, which find the view by its id and hand it the record again. Find works through
 * s_instance, so it returns null until awake has run.
 */
#include "world/field/FieldPawnViews.h"

#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_FIELD_EXPLORE_MONSTER_INFO.h"
#include "model/User.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/guild/GuildBookmarkContainer.h"
#include "model/guild/MyGuild.h"
#include "world/WorldObjectManager.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewBookmark.h"
#include "world/field/WOFViewIsleExploreMonster.h"

namespace game {

// These monsters stand on the map of the player's own server; on other maps they would make way for buildings.
static bool ShowsMonsters() {
    return SeamlessManager::ShowsModels() && WorldObjectManager::isSawMyServer();
}
static std::string_view AssetOfMonster(const ObjID& id) {
    const auto* const row =
        COMMON_FIELD_EXPLORE_MONSTER_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
    // A monster without a row gives an empty name, by which Keep skips it.
    return row && id.Category() == EnumCategory::IsleExploreMonster ? row->AssetName : "";
}

void FieldPawnViews::awake() {
    s_instance = *this;
    Hear(this, &FieldPawnViews::MoveBookmarks, {DATA_BASE_INFO_GUILD_BOOKMARK::ID});
    Hear(this, &FieldPawnViews::MoveMonsters, {DATA_BASE_INFO_PRIVATE_PAWN::ID});
    Hear(this, &FieldPawnViews::MakeWay, {GameEvent::ID::UPDATE_WORLD_OBJECT_FIELD_CELL_DATA});
}

void FieldPawnViews::update() {
    // Collected first, since Remove erases from m_views, which the loop is walking.
    std::vector<ObjID> gone;
    for (const auto& [id, view] : m_views) {
        const bool isPawn = id.Category() == EnumCategory::IsleExploreMonster;
        const bool isKnown = isPawn ? ShowsMonsters() && User::PrivatePawnContainer().Contains(id)
                                    : MyGuild::GuildBookmarkContainer().Contains(id);
        if (!isKnown) gone.push_back(id);
    }
    for (const ObjID& id : gone) Remove(id);
    if (ShowsMonsters()) {
        Keep<WOFViewIsleExploreMonster>(User::PrivatePawnContainer().Repository(), &AssetOfMonster);
    }
    // Unlike the monsters, bookmarks don't depend on ShowsMonsters: they keep their views as long
    // as the container has them.
    Keep<WOFViewBookmark>(MyGuild::GuildBookmarkContainer().Repository(),
                          [](const ObjID&) -> std::string_view { return "fovc_etc_bookmark"; });
}
template <class View, class Records>
void FieldPawnViews::Keep(const Records& records, std::string_view (*asset)(const ObjID&)) {
    for (const auto& [id, record] : records) {
        // A record without an asset gets no view and is looked at again in the next frame.
        if (m_views.contains(id) || asset(id).empty()) continue;
        View& view = MakeModel(GamePath::eAssetType::FIELD, asset(id), object()).template getOrAdd<View>();
        // Entered before Show, so Find already returns the view while Show runs.
        m_views[id] = view;
        view.Show(record);
    }
}
void FieldPawnViews::Remove(const ObjID& id) {
    // Looked up before the erase, because Find reads the same map.
    const Ref<IWorldObjUI> view = Find(id);
    m_views.erase(id);
    if (!view) return;
    view->CloseHUDs();
    auto* const pawn = dynamic_cast<WOFViewIsleExploreMonster*>(view.get());
    const bool isSeen = pawn && ShowsMonsters();  // otherwise it has only gone out of sight
    // Leave gives the seconds to wait before the object is destroyed. The id is already out of
    // m_views, so update may make a new view for it meanwhile.
    destroy(view->object(), isSeen ? pawn->Leave() : 0);
}

void FieldPawnViews::MoveBookmarks() {
    for (const auto& [id, bookmark] : MyGuild::GuildBookmarkContainer().Repository()) {
        // A bookmark that has no view yet is skipped here: Keep hands it over when it makes the
        // view.
        if (auto* const view = dynamic_cast<WOFViewBookmark*>(Find(id))) view->Show(bookmark);
    }
}
void FieldPawnViews::MoveMonsters() {
    for (const auto& [id, monster] : User::PrivatePawnContainer().Repository()) {
        if (auto* const view = dynamic_cast<WOFViewIsleExploreMonster*>(Find(id))) view->Show(monster);
    }
}
void FieldPawnViews::MakeWay() {
    for (const auto& [id, view] : m_views) {
        if (auto* const pawn = dynamic_cast<WOFViewIsleExploreMonster*>(view.get())) pawn->MakeWay();
    }
}

IWorldObjUI* FieldPawnViews::Find(const ObjID& id) {
    if (!s_instance) return nullptr;
    const auto found = s_instance->m_views.find(id);
    return found == s_instance->m_views.end() ? nullptr : found->second.get();
}

}  // namespace game
