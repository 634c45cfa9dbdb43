// A second history beside HistoryManager, with data that windows keep for the way back. The newest comes first.
#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "core/Ptr.h"

namespace game {

class HistoryWindowsParamBase {
public:
    virtual ~HistoryWindowsParamBase() = default;

    static void PushHistory(Ptr<HistoryWindowsParamBase> param) {  // ignored if it is there already
        if (param && std::ranges::find(ms_histories, param) == ms_histories.end())
            ms_histories.push_back(std::move(param));
    }
    static Ptr<HistoryWindowsParamBase> PopHistory() {  // null: there is none
        if (ms_histories.empty()) return nullptr;
        Ptr<HistoryWindowsParamBase> last = std::move(ms_histories.back());
        ms_histories.pop_back();
        return last;
    }
    static bool ExistHistory() { return !ms_histories.empty(); }
    static void ClearAllHistory() { ms_histories.clear(); }

private:
    static inline std::vector<Ptr<HistoryWindowsParamBase>> ms_histories;
};

}  // namespace game
