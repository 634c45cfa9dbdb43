// Marks on the ground of a fight on the field map, such as where nobody can stand. The grid has ten marks along each
// side of a cell. Everything outside of it counts as marked.
#pragma once
#include <vector>

#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldBattleGrid final : public Component {
public:
    void SetGridSize(int size);  // a new size clears all marks
    int GridSize() const { return m_size; }
    void ResetMark(bool on) { m_marks.assign(m_marks.size(), on); }
    bool GetMark(int x, int y) const { return !IsInside(x, y) || m_marks[IndexOf(x, y)]; }
    void SetMark(int x, int y, bool on) {
        if (IsInside(x, y)) m_marks[IndexOf(x, y)] = on;
    }

private:
    bool IsInside(int x, int y) const { return 0 <= x && x < m_size && 0 <= y && y < m_size; }
    std::size_t IndexOf(int x, int y) const { return static_cast<std::size_t>(y * m_size + x); }

    int m_size = 0;
    std::vector<bool> m_marks;
};

// The decoration on the ground of a fight, in one of several variants.
class FieldBattleDeco final : public Component {
public:
    Links<SceneObject> decoObjects{"decoObjects"};

    void SetFieldBattleDeco(int variant);  // an unknown variant shows nothing
};

}  // namespace game
