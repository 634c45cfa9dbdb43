// The forgotten laboratory: closed until its district is open.
#pragma once
#include "world/territory/BuildingCVTO.h"

namespace game {

class ForgottenLabCVTO final : public BuildingCVTO {
public:
    void PlayFXLabOpen();  // its district has just been opened

    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
    void awake() override;

protected:
    void AddNotice(HUDNoticeInfo& notice) const override;

private:
    void ShowGate();
};

}  // namespace game
