/*
 * Brings the views in m_views in line with the marches in each frame. update removes views whose
 * march is gone or no longer seen, then makes the missing ones, for the container's marches as
 * well as for the dummy. Between those passes, the listeners from awake push changed data, guild
 * changes and missile hits into troop views that already exist. The static lookups go through
 * s_instance, so they return null until awake has run.
 */
#include "world/field/FieldTaskViews.h"

#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "data/assets/MakeModel.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/field/DummyFieldTask.h"
#include "model/field/Field.h"
#include "world/WorldObjectManager.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WOFViewBattleTroop.h"
#include "world/field/WOFViewMoveIsle.h"

namespace game {

static bool IsSeen(const FieldTaskObj& march) {
    const EnumFieldTaskKind kind = march.FieldTaskKind();
    if (kind == EnumFieldTaskKind::None || march.IsResourceCollecting() || !march.IsCreateWorldObject()) return false;
    if (!WorldObjectManager::isSawMyServer() && march.OwnerID == User::ObjID()) return false;  // the player isn't there
    // A moving base is seen only at a zoom that shows models; other kinds pass this line at each
    // zoom.
    return kind != EnumFieldTaskKind::MoveIsle || SeamlessManager::ShowsModels();
}

void FieldTaskViews::update() {
    const auto& marches = Field::FieldTaskContainer();
    // Null while models aren't shown; the dummy's id is then looked up in the container like the
    // others, and its view goes if the container doesn't have it.
    const auto dummy = SeamlessManager::ShowsModels() ? DummyFieldTask::Current() : nullptr;
    const WOFViewBattleTroop* const shown = dummy ? FindTroop(dummy->MyObjID) : nullptr;
    // Two dummies can share an id, so the march objects themselves are compared. By its id alone
    // the old view would count as up to date and stay.
    if (shown && &shown->March() != dummy.get()) Remove(dummy->MyObjID);  // another dummy has taken its place
    // Collected first, since Remove erases from m_views, which the loop below is walking.
    std::vector<ObjID> gone;
    std::vector<Ptr<const FieldTaskObj>> come;
    for (const auto& [id, view] : m_views) {
        // The dummy comes first, because its view sits in m_views among those of the container's
        // marches.
        const auto march = dummy && id == dummy->MyObjID ? dummy : marches.GetData(id);
        if (!march || !IsSeen(*march)) gone.push_back(id);
    }
    for (const ObjID& id : gone) Remove(id);
    for (const auto& [id, march] : marches.Repository()) {
        if (!m_views.contains(id) && IsSeen(*march)) come.push_back(march);
    }
    if (dummy && !m_views.contains(dummy->MyObjID)) come.push_back(dummy);
    for (const auto& march : come) Make(march);
}

// The entry in m_views is made before the view gets its march, so Find already returns the view
// during that call.
void FieldTaskViews::Make(const Ptr<const FieldTaskObj>& march) {
    const bool isBase = march->FieldTaskKind() == EnumFieldTaskKind::MoveIsle;
    SceneObject& model = MakeModel(GamePath::eAssetType::FIELD,
                                   isBase ? Defines::MOVE_ISLE_ASSETNAME : Defines::TROOP_ASSETNAME, object());
    if (isBase) {
        auto& view = model.getOrAdd<WOFViewMoveIsle>();
        m_views[march->MyObjID] = view;
        view.SetFieldTask(march);
    } else {
        auto& view = model.getOrAdd<WOFViewBattleTroop>();
        m_views[march->MyObjID] = view;
        view.SetMarch(march);
    }
}
void FieldTaskViews::Remove(const ObjID& id) {
    const Ref<IWorldObjUI> view = Find(id);
    // Both lookups read m_views, so they must come before the erase.
    auto* const troop = FindTroop(id);
    m_views.erase(id);
    if (!view) return;
    view->CloseHUDs();
    // A troop may need time to leave, and its object lives on for that long without an entry. A
    // moving base has no troop view and gets 0 seconds.
    const double seconds = troop ? troop->Leave() : 0;
    destroy(view->object(), seconds);
}

void FieldTaskViews::awake() {
    s_instance = *this;
    Hear(this, &FieldTaskViews::OnMarches);
    const auto onHit = [](std::string_view, const EventParam& param) {
        // Events of another type, and hits on a march without a troop view, are ignored.
        const auto* const missile = param.As<FIELD_MISSILE_ATTACK>();
        WOFViewBattleTroop* const hit = missile ? FindTroop(missile->FieldTaskID) : nullptr;
        if (hit) hit->PlayMissileHit(*missile);
    };
    GameEventHandler::Instance().Dispatcher().AttachListener({*this, onHit}, eEventPriority::Lowest,
                                                             {GameEvent::ID::FIELD_MISSILE_ATTACK_END});
    // The filter accepts each march, so joining or leaving a guild refreshes all troop views.
    const auto refresh = [this](const EventIDs&) { RefreshAll([](const FieldTaskObj&) { return true; }); };
    GameEventHandler::Instance().Updater().AttachListener(
        {*this, refresh}, eEventPriority::Normal,
        {GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_JOIN, GameEvent::ID::UPDATE_DATA_BASE_INFO_GUILD_QUIT});
}
void FieldTaskViews::OnMarches(const DATA_BASE_INFO_FIELDTASK& changed) {
    for (const auto& [id, march] : changed.dicChangedData) {
        // A null march is skipped, and update removes its view once the container has no data for
        // it. A march without a view is skipped too, since Make hands it over later.
        WOFViewBattleTroop* const view = march ? FindTroop(id) : nullptr;
        if (view) view->SetMarch(march);
    }
    // If target T is a key of dicChangedDataByDefenderID, each troop with DefenderID T is
    // refreshed, even one that isn't in dicChangedData itself.
    RefreshAll([&](const FieldTaskObj& march) {  // others in the queue for the same target may have moved up
        return changed.dicChangedDataByDefenderID.contains(march.DefenderID);
    });
}
void FieldTaskViews::RefreshAll(const FieldTaskContainer::Wanted& wanted) const {
    for (const auto& [id, view] : m_views) {
        WOFViewBattleTroop* const troop = FindTroop(id);
        if (troop && wanted(troop->March())) troop->Refresh();
    }
}

IWorldObjUI* FieldTaskViews::Find(const ObjID& march) {
    if (!s_instance) return nullptr;
    const auto found = s_instance->m_views.find(march);
    return found == s_instance->m_views.end() ? nullptr : found->second.get();
}
WOFViewBattleTroop* FieldTaskViews::FindTroop(const ObjID& march) {
    return dynamic_cast<WOFViewBattleTroop*>(Find(march));
}
void FieldTaskViews::LookAtDummy() {
    const auto dummy = DummyFieldTask::Current();
    // The view is made by update, so for a dummy that has just been set there is nothing to look
    // at until update has run.
    WOFViewBattleTroop* const view = dummy ? FindTroop(dummy->MyObjID) : nullptr;
    if (!view) return;
    view->LookAt();
    view->Speak();
}

}  // namespace game
