// The base of the bars that show places: where the player's builders work, and what he has on the field map. Those that
// were just opened play their animation, one after the other, until the server knows that he has seen them. Beside them
// comes the guild that is recommended to him.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class SlotBar : public WindowDisplay {
protected:
    virtual void DrawSlots() = 0;
    virtual std::vector<ObjID> OpenedMarks() const = 0;  // one for each place that was just opened

    void ShowSlots();
    void TryUnlockSlots();
    bool IsUnlocking() const { return static_cast<bool>(m_unlock); }
    bool HasUnlocked(std::int64_t place) const { return place < std::ssize(m_seen); }  // among the new ones: it plays
    bool DeleteMarks(const std::vector<ObjID>& marks);  // false while it waits for the last answer

    void ReceiveRecommendedGuild();  // in OnBuilt
    void TryOpenRecommendedGuild();
    void OnClosed(bool forced) override;

private:
    ObjID NextMark() const;  // whose place hasn't played yet
    Routine UnlockSlots();
    void OpenRecommendedGuild();

    RoutineHandle m_unlock;
    std::vector<ObjID> m_seen;
};

}  // namespace game
