// What windows put aside for the way back, beside HistoryManager: the last one comes first.
#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "core/Ptr.h"

namespace game {

class HistoryWindowsParamBase {
public:
    virtual ~HistoryWindowsParamBase() = default;

    static void PushHistory(Ptr<HistoryWindowsParamBase> param) {  // each only once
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
