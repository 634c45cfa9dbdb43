// A player's outpost on the field map: planned, under construction, or at work.
#pragma once
#include "engine/Renderer.h"
#include "model/field/FODIsle.h"
#include "world/field/WOViewField.h"

namespace game {

class WOFViewOutpost final : public WOViewField {
public:
    Link<Renderer> meshRenderer{"meshRenderer"};  // looks different while it is only planned

    void Refresh() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;
    double Leave() override;
    void OnClick() override;

protected:
    int MenuType() const override;
    std::span<const eWorldObjectOrder> Orders() const override;
    void PlayClickSound() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;

private:
    const FODIsleOutpost& Outpost() const { return static_cast<const FODIsleOutpost&>(Record()); }
    void ShowConstruction();

    EnumOutpostStatus m_status{};  // as it was shown last
    KeptEffect m_scaffolding, m_hammer;
};

}  // namespace game
