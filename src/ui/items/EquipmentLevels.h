// Fills the plates that show the levels of a commander's piece side by side: their names, their chances, and which one
// the piece has.
//     const EquipmentLevels levels(piece.Kind());
//     levels.ShowNames(lblLevels, sprBars);
//     levels.Select(piece.Level, goSelected);
#pragma once
#include <cstdint>
#include <vector>

#include "engine/Widgets.h"

namespace game {

class EquipmentLevels {
public:
    template <class T>
    using Plates = std::vector<engine::Ref<T>>;  // a BoundList; the first is for the lowest level

    explicit EquipmentLevels(std::int64_t kind);  // if the kind has no levels, only ShowRates has an effect

    void ShowNames(const Plates<engine::Label>& names, const Plates<engine::Sprite>& bars) const;
    void ShowExp(std::int64_t level, std::int64_t exp, engine::Label* current, engine::Label* next,
                 engine::ProgressBar* bar) const;
    void Select(std::int64_t level, const Plates<engine::SceneObject>& marks) const;
    void ShowRates(const Plates<engine::Label>& rates) const;  // with the player's buffs
    // These make a new effect each time; null if the level has none.
    engine::SceneObject* MakeEffect(std::int64_t level, const Plates<engine::SceneObject>& nodes) const;
    engine::SceneObject* MakeBackground(std::int64_t level, engine::SceneObject* parent) const;

private:
    int PlateOf(std::int64_t level) const;  // -1: none
    std::int64_t m_kind, m_first = 0;
    int m_count = 0;
};

}  // namespace game
