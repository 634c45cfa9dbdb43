// Base of the bars that show places: for the player's builders, and for his squads and outposts on the field map. Newly
// opened places play their animation, one after the other, until the server knows that the player has seen them. The
// bar also opens the window of the guild that is recommended to the player.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class SlotBar : public WindowDisplay {
protected:
    virtual void DrawSlots() = 0;
    virtual std::vector<ObjID> OpenedMarks() const = 0;  // one for each newly opened place

    void ShowSlots();
    void TryUnlockSlots();
    bool IsUnlocking() const { return static_cast<bool>(m_unlock); }
    bool HasUnlocked(std::int64_t place) const { return place < std::ssize(m_seen); }  // `place`: among the new ones
    bool DeleteMarks(const std::vector<ObjID>& marks);  // false: the last request is still unanswered

    void Listen();  // call it in OnBuilt
    void TryOpenRecommendedGuild();
    void OnClosed(bool forced) override;

private:
    ObjID NextMark() const;  // of a place that hasn't played its animation yet
    Routine UnlockSlots();
    void OnNewLogin();
    void OpenRecommendedGuild();

    RoutineHandle m_unlock;
    std::vector<ObjID> m_seen;
};

}  // namespace game
