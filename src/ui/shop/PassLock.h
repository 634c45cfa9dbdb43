// The lock over what only those get who bought a pass. It breaks before the eyes of who has just bought it, then the
// rewards in view light up.
//     PassLock lock{"go_PremiumLock", "go_PremiumLockFxRoot"};
//     lock.Show(pass.IsBought());                                            // in the window's drawing,
//     list->ShowItems<PassTierRow>(StatesOf(pass, lock.IsOpenFor(pass)), …);  // with the rewards below it
//     lock.Shut();                                                           // though he has bought the pass, until:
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
    bool IsBreaking() const { return m_state != State::AsBought; }  // or about to
    struct Breaking {
        Ref<UISheet> list;  // of PassTierRow
        std::string_view effect;
        double seconds = 0;  // until the rewards are free
        std::function<void()> draw;
    };
    Routine Break(Breaking how);

    Bound<SceneObject> cover;
    KeptUIEffect effect;

private:
    enum class State { AsBought, Whole, Broken } m_state{};
};

}  // namespace game
