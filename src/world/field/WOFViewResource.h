// A resource on the field map, where squads gather, and the effect that shows whose squad does.
#pragma once
#include "model/field/FODIsle.h"
#include "world/field/WOViewField.h"

namespace game {

class GetherFXController final : public Component {  // switches the symbols on the gathering effect
public:
    enum Ally { None = -1, Mine, Ally, Enemy, End };
    BoundList<SceneObject> Symbols{"Symbol", End};
    void ModifyAlly(enum Ally ally) const;
};

class GatheringEffect {  // shown over a resource while anybody gathers there
public:
    void Show(const WOViewField& resource, Vec3 place = {0, 0, 0});

private:
    KeptEffect m_effect;
};

class WOFViewResource final : public WOViewField {
public:
    void Refresh() override;
    double Leave() override { return 3; }
    void OnClick() override;

protected:
    int MenuType() const override;
    std::span<const eWorldObjectOrder> Orders() const override;
    void PlayClickSound() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;

private:
    GatheringEffect m_gathering;
};

}  // namespace game
