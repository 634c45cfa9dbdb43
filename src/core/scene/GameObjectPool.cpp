/*
 * Parks idle scene objects in a list, hands out the latest first, and makes new ones when the list
 * is empty. New objects go through the same Push as returned ones, which gives each a share of
 * m_membership. They keep it while in use, so its use count tells how many exist. The cleaning
 * methods all end in Remove, which takes from the front, where the objects idle longest lie.
 */
#include "core/scene/GameObjectPool.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "core/scene/PoolEntity.h"
#include "core/time/IntervalChecker.h"
#include "engine/Animator.h"

namespace game {
using namespace engine;

// An empty group and "DEFAULT" must give the same key, since pools are looked up by it: ("", "ui",
// "Coin") becomes "DEFAULT.ui.Coin".
std::string GameObjectPool::MakeKey(std::string_view group, std::string_view assetBundleOrPath,
                                    std::string_view assetName) {
    std::string key(group.empty() ? Defines::PoolGroup::DEFAULT : group);
    return key.append(".").append(assetBundleOrPath).append(".").append(assetName);
}

static PoolSetting Complete(PoolSetting setting) {
    if (setting.Group.empty()) setting.Group = Defines::PoolGroup::DEFAULT;
    setting.IncrementCount = std::max(setting.IncrementCount, 1);
    return setting;
}

// Key and the members after it read Setting, since the parameter is moved from by then. Setting
// must therefore stay declared first.
GameObjectPool::GameObjectPool(PoolSetting setting, SceneObject& parent)
    : Setting(Complete(std::move(setting))),
      Key(MakeKey(Setting.Group, Setting.AssetBundleOrPath, Setting.AssetName)),
      m_parent(parent),
      m_animatorNotDisabled(std::ranges::count(Defines::PoolGroup::RebindSafeGroup, Setting.Group) > 0),
      m_membership(std::make_shared<int>()),
      m_lastAccessTime(frame().time),
      m_lastSweepTime(frame().time) {}

GameObjectPool::~GameObjectPool() = default;

int GameObjectPool::Capacity() {
    std::erase_if(m_idle, [](const Ref<PoolEntity>& entity) { return !entity; });  // destroyed by others
    return static_cast<int>(m_idle.size());
}
// With 2 objects idle and 3 in use, the use count is 6 and the result 5.
int GameObjectPool::CountCreated() const {
    return static_cast<int>(m_membership.use_count()) - 1;  // all holders but the pool itself
}
bool GameObjectPool::CanPush() {
    return Setting.CountLimited <= 0 || Capacity() < Setting.CountLimited;
}
// A limit of 5 with 2 idle and 1 in use gives 5 + 2 - 3 = 4: the 2 idle ones and 2 still to be
// made.
int GameObjectPool::GetUsableCount() {
    if (Setting.CountLimited <= 0) return std::numeric_limits<int>::max();
    return Setting.CountLimited + Capacity() - CountCreated();
}

bool GameObjectPool::IncCapacity(int increment) {
    bool made = false;
    // Push hands out a share of m_membership, so CountCreated grows with each turn: with a limit
    // of 5 and 4 existing, an increment of 3 makes one object.
    for (; increment > 0 && (Setting.CountLimited <= 0 || CountCreated() < Setting.CountLimited); --increment) {
        SceneObject* const object = Setting.creator();
        if (!object) break;
        auto& entity = object->getOrAdd<PoolEntity>();
        entity.Group = Setting.Group;
        entity.Key = Key;
        made |= Push(entity);
    }
    return made;
}

bool GameObjectPool::Push(PoolEntity& entity) {
    SceneObject& object = entity.object();
    if (entity.IsIdle) {
        QDebug::LogError("[POOL:Push:Return, Name:{0}] Can't push GameObject to pool. It already exists.", object.name);
        return false;
    }
    if (!CanPush()) {
        QDebug::LogError(
            "[POOL:Push:Return, Name:{0}, CountCreated:{1}, EntityCount:{2}] Can't push GameObject to pool. ",
            object.name, CountCreated(), Capacity());
        return false;
    }
    object.setParent(m_parent, Keep::World);
    if (object.activeSelf()) SetTransformActive(object, false);
    entity.IsIdle = true;
    // An object of a former pool, or one handed out before Reset, is counted here from now on.
    entity.Membership = m_membership;
    entity.LastPushTime = m_lastAccessTime = frame().time;
    m_idle.push_back(entity);
    return true;
}

SceneObject* GameObjectPool::Pop() {
    if (Capacity() == 0 && !IncCapacity(Setting.IncrementCount)) {
        QDebug::LogError("[Pool] 확인용입니다. Can't Inc. AssetName: {0}, ", Setting.AssetName);
        return nullptr;
    }
    // Capacity has dropped the dead references, so the last one can be followed.
    PoolEntity& entity = *m_idle.back();
    m_idle.pop_back();
    entity.IsIdle = false;
    entity.object().setParent(nullptr, Keep::World);
    SetTransformActive(entity.object(), true);
    m_lastAccessTime = frame().time;
    return &entity.object();
}

// Some effects can't restart their animator. Their idle objects stay active, but far away, and only the animator runs.
void GameObjectPool::SetTransformActive(SceneObject& object, bool active) const {
    // The list is also empty for groups outside RebindSafeGroup; then plain setActive does all the
    // work.
    const auto animators = m_animatorNotDisabled ? object.getAll<Animator>(true) : std::vector<Animator*>();
    if (active || animators.empty()) object.setActive(active);
    if (animators.empty()) return;
    SceneObject& animated = animators.front()->object();
    if (active) {
        animated.setActive(true);
    } else {
        object.setPosition({0, -100, -100});
    }
    for (Component* component : std::vector(animated.components())) {
        if (component != animators.front()) component->setEnabled(active);
    }
    for (SceneObject* child : std::vector(animated.children())) child->setActive(active);
}

// The objects leave the list before a destroyer runs, so one that calls back into the pool can't
// meet them. Giving up the share lowers CountCreated at once, whatever the destroyer does.
void GameObjectPool::Remove(int count) {
    const auto end = m_idle.begin() + std::clamp(count, 0, Capacity());
    const std::vector<Ref<PoolEntity>> unwanted(m_idle.begin(), end);
    m_idle.erase(m_idle.begin(), end);
    for (const Ref<PoolEntity>& entity : unwanted) {
        entity->Membership = nullptr;
        Setting.destroyer(entity->object());
    }
}

void GameObjectPool::Reset() {
    Remove(Capacity());
    m_membership = std::make_shared<int>();
}

void GameObjectPool::DoShrink() {
    const int count = Setting.Shrink ? Capacity() - Setting.InitialCount : 0;
    if (count <= 0) return;
    Remove(count);
    m_lastAccessTime = frame().time;
}

// The clock restarts only if there is something to remove, and the pool is then spared for another
// LifeTime. A negative result means nothing to do, which Remove and DoOptimizeAsync both accept.
int GameObjectPool::CountToOptimize(int maxLeftCount) {
    const int count = TimeSinceAccess() >= Setting.LifeTime ? Capacity() - maxLeftCount : 0;
    if (count > 0) m_lastAccessTime = frame().time;
    return count;
}

void GameObjectPool::DoOptimize(int maxLeftCount) {
    Remove(CountToOptimize(maxLeftCount));
}

Routine GameObjectPool::DoOptimizeAsync(int maxLeftCount, std::function<bool()> fnShouldBreak) {
    IntervalChecker slice(kSlice);
    // The count is fixed at the start. If Pop empties the pool between frames, Remove(1) does
    // nothing.
    for (int count = CountToOptimize(maxLeftCount); count > 0 && !fnShouldBreak(); --count) {
        Remove(1);
        if (slice.IsTimed()) co_await nextFrame();
    }
}

void GameObjectPool::DoOptimizeByLifeTime() {
    if (Capacity() == 0) return;
    // Objects are in the order of their return, so the old ones come first.
    const auto young = std::find_if(m_idle.begin(), m_idle.end(), [&](const Ref<PoolEntity>& entity) {
        return frame().time - entity->LastPushTime < Setting.LifeTime;
    });
    // With a LifeTime of 600, at time 1000, objects returned at 100, 350 and 700 have been idle
    // for 900, 650 and 300 seconds, so the first two go.
    Remove(static_cast<int>(young - m_idle.begin()));
    m_lastSweepTime = frame().time;
}

}  // namespace game
