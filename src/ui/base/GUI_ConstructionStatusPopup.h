// Opens when all builders are at work. Shows what each of them builds, with two buttons that free the builder.
#pragma once
#include <vector>

#include "core/Ptr.h"
#include "ui/controls/Controls.h"
#include "ui/system/PopupDisplay.h"

namespace game {

struct UserTimedTaskObj;

class GUI_ConstructionStatusPopup final : public PopupDisplay {
public:
    static constexpr int kBuilders = 2;

    struct UpgradeInfo {
        Bound<Sprite> sprImage{"sprImage"};
        Bound<Label> lblLevel{"lblLevel"}, lblTitle{"lblTitle"}, lblTime{"lblTime"};
        Bound<ProgressBar> prgProgress{"prgProgress"};
        Bound<UIButtonEx> btnComplete{"btnComplete"}, btnAcceleration{"btnAcceleration"};
        Bound<Label> lblCompleteCost{"btnComplete/lblCompleteCost"}, lblAcceleration{"btnAcceleration/lblAcceleration"};

        void ShowBuilding(const UserTimedTaskObj& task) const;
        void ShowTime(const UserTimedTaskObj& task) const;
    };
    BoundGroups<UpgradeInfo> m_infoBuilding{"m_infoBuilding", kBuilders};
    Bound<Label> m_lblTime{"m_lblTime"};  // how long the hired builder stays

protected:
    void OnBuilt() override;
    void OnLoop() override;

private:
    void ShowAll();
    void OnClickAccelerate(int row);
    void OnClickComplete(int row);

    std::vector<Ptr<const UserTimedTaskObj>> m_tasks;
};

}  // namespace game
