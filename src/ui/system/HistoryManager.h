// The history for the way back: windows that made way for another one, with the parameters to open them again. It ends
// on the main screen: whoever adds a window to it has to open the next one in the same frame.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "core/Param.h"
#include "core/TMonoSingleton.h"

namespace game {

class HistoryManager final : public TMonoSingleton<HistoryManager> {
public:
    // An earlier entry of the same display is removed, unless bOverlap is set.
    void Push_History(std::string_view displayID, const Param& param, bool bOverlap = false);
    template <class D>
    void Push_History(const Param& param = {}, bool bOverlap = false) {
        Push_History(DisplayID<D>(), param, bOverlap);
    }
    void PushBelow(std::string_view displayID, const Param& param);  // puts it below the newest entry
    void UndoUIHistory();                                            // opens the newest entry again, and removes it
    void ClearUIStack() { m_history.clear(); }
    bool HasHistory() const { return !m_history.empty(); }
    bool CheckPreviousWindow(std::string_view displayID) const {
        return !m_history.empty() && m_history.back().displayID == displayID;
    }
    template <class D>
    bool CheckPreviousWindow() const {
        return CheckPreviousWindow(DisplayID<D>());
    }

    // An action that the next stage runs once its windows are open.
    void SetReserve(std::function<void()> action) { m_reserved = std::move(action); }
    void PlayReserve();

    void lateUpdate() override;

private:
    struct UIUndoState {
        std::string displayID;
        Param param;
    };
    std::vector<UIUndoState> m_history;
    std::function<void()> m_reserved;
};

}  // namespace game
