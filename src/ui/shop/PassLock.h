// The lock over the rewards that only buyers of a pass get. After the purchase it breaks with an animation, then the
// rewards in view light up.
//     PassLock lock{"go_PremiumLock", "go_PremiumLockFxRoot"};
//     lock.Show(pass.IsBought());                                             // whenever the window is drawn
//     list->ShowItems<PassTierRow>(StatesOf(pass, lock.IsOpenFor(pass)), …);  // the rewards below the lock
//     lock.Shut();                                                            // locked after the purchase, until:
//     co_await lock.Break({.list = *list, .effect = "FX_…", .seconds = 2, .draw = [this] { ShowAll(); }});
#pragma once
#include <functional>

#include "model/events/Pass.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"

namespace game {

class PassLock {
public:
    PassLock(const char* lock, const char* effectRoot) : cover(lock), effect(effectRoot) {}
    void Show(bool isBought) const;
    bool IsOpenFor(const Pass& pass) const { return m_state == State::AsBought && pass.IsBought(); }

    void Reset();
    void Shut() { m_state = State::Whole; }
    bool IsBreaking() const { return m_state != State::AsBought; }  // true from Shut until Break has ended
    struct Breaking {
        Ref<UISheet> list;  // a list of PassTierRow
        std::string_view effect;
        double seconds = 0;  // until the rewards are unlocked
        std::function<void()> draw;
    };
    Routine Break(Breaking how);

    Bound<SceneObject> cover;
    KeptUIEffect effect;

private:
    enum class State { AsBought, Whole, Broken } m_state{};
};

}  // namespace game
