// The way back: windows that handed over to another one, with what they were opened with.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Param.h"
#include "core/TMonoSingleton.h"

namespace game {

class HistoryManager final : public TMonoSingleton<HistoryManager> {
public:
    // A display stands in the history once, on top, unless bOverlap lets it pile up.
    void Push_History(std::string_view displayID, const Param& param, bool bOverlap = false);
    template <class D>
    void Push_History(const Param& param = {}, bool bOverlap = false) {
        Push_History(DisplayID<D>(), param, bOverlap);
    }
    void PushBelow(std::string_view displayID, const Param& param);  // the last one, which lay above it
    void UndoUIHistory();                                            // opens the last one again
    void ClearUIStack() { m_history.clear(); }
    bool HasHistory() const { return !m_history.empty(); }
    bool CheckPreviousWindow(std::string_view displayID) const {
        return !m_history.empty() && m_history.back().displayID == displayID;
    }
    template <class D>
    bool CheckPreviousWindow() const {
        return CheckPreviousWindow(DisplayID<D>());
    }

    // What the next stage does once its windows stand.
    void SetReserve(std::function<void()> action) { m_reserved = std::move(action); }
    void PlayReserve();

private:
    struct UIUndoState {
        std::string displayID;
        Param param;
    };
    std::vector<UIUndoState> m_history;
    std::function<void()> m_reserved;
};

}  // namespace game
