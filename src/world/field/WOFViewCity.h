// The cities that guilds fight over, and their towers. The effects of a tower are shown on its city.
#pragma once
#include <map>

#include "model/field/FODCity.h"
#include "world/field/WOViewField.h"

namespace game {
struct DATA_BASE_INFO_FIELD_OBJECT;

class WOFViewSiege : public WOViewField {  // what cities and towers have in common
public:
    void OnOrder(eWorldObjectOrder order) override;

protected:
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;
    virtual void Obey(eWorldObjectOrder order);
};

class WOFViewCity final : public WOFViewSiege {
public:
    void Refresh() override;

    // If the city has just fallen. From far away its view is an icon.
    static void ShowFall(WOViewField& view, const DATA_BASE_INFO_FIELD_OBJECT& changed);

protected:
    int MenuType() const override;
    bool CanClick() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;

private:
    const FODCity& City() const { return static_cast<const FODCity&>(Record()); }
    void Obey(eWorldObjectOrder order) override;

    KeptEffect m_disabled;
    std::map<ObjID, KeptEffect> m_skills;  // by tower
};

class WOFViewCityTower final : public WOFViewSiege {
public:
    void Refresh() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;

protected:
    int MenuType() const override;

private:
    Routine Fire(std::int64_t damage);
};

}  // namespace game
