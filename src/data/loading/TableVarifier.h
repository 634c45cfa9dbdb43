// Checks a table row by row, and remembers the numbers (from 1) of the conditions that the current row failed.
//     verifier.NewRowCheck();
//     if (!verifier.Range(ship.speed, 1, 9)) Report(verifier.CurrentRow());
#pragma once
#include <vector>

namespace game {

class TableVarifier {
public:
    void NewRowCheck() {
        ++m_row;
        m_conditions = 0;
        m_failed.clear();
    }
    bool Check(bool holds) {
        ++m_conditions;
        if (!holds) m_failed.push_back(m_conditions);
        return holds;
    }
    template <class T>
    bool NotZero(const T& value) {
        return Check(value != T());
    }
    template <class T>
    bool NotEqual(const T& one, const T& other) {
        return Check(one != other);
    }
    template <class T>
    bool Range(const T& value, const T& min, const T& max) {
        return Check(min <= value && value <= max);
    }
    // `keys` is an index of a TableBase: of another table, or of this one before the row is in it.
    template <class Keys, class TKey>
    bool MustIn(const Keys& keys, const TKey& key) {
        return Check(keys.Seek(key) != nullptr);
    }
    template <class Keys, class TKey>
    bool NotDuplicated(const Keys& keys, const TKey& key) {
        return Check(keys.Seek(key) == nullptr);
    }

    int CurrentRow() const { return m_row; }
    int ConditionCount() const { return m_conditions; }
    const std::vector<int>& InvaildCondition() const { return m_failed; }

private:
    int m_row = 0;
    int m_conditions = 0;
    std::vector<int> m_failed;
};

}  // namespace game
