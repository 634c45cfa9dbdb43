// A list whose values are reached by index, or by a handle that stays valid when others are added, removed or sorted.
#pragma once
#include <utility>
#include <vector>

#include "core/containers/IteratorContainerBase.h"

namespace game {

template <class TValue>
class IterList : public IteratorContainerBase<KEYIter, TValue> {
    using Base = IteratorContainerBase<KEYIter, TValue>;  // all values have the key INVALID

public:
    KEYIter Insert(TValue value) { return this->Store(KEYIter::INVALID, std::move(value)); }
    template <class Values>
    std::vector<KEYIter> InsertRange(const Values& values) {
        std::vector<KEYIter> iters;
        for (const TValue& value : values) iters.push_back(Insert(value));
        return iters;
    }
    template <class Iters>
    int DeleteRange(const Iters& iters) {
        int deleted = 0;
        for (const KEYIter iter : iters) deleted += this->Delete(iter);
        return deleted;
    }

    // Throws for an index outside the list.
    TValue& at(int index) { return this->m_keys.at(KEYIter::INVALID)->at(static_cast<std::size_t>(index))->Value; }
    const TValue& at(int index) const { return const_cast<IterList*>(this)->at(index); }

    // Find returns the first match in list order. FindFast is faster, but ignores how the list was sorted.
    template <class Wanted>
    KEYIter Find(const Wanted& wanted) const {
        return Base::FirstOf(this->template Keyed<&Base::KeyedCellOf>(), Valued(wanted));
    }
    template <class Wanted>
    KEYIter FindFast(const Wanted& wanted) const {
        return Base::Find(Valued(wanted));
    }

    template <class Less>
    void Sort(const Less& less) {  // equal values keep their order
        if (const auto cells = this->m_keys.GetValueContainer(KEYIter::INVALID)) Base::SortCells(*cells, less);
    }
    template <class Target>
    void Export(Target& target) const {
        for (const TValue& value : *this) target.insert(target.end(), value);
    }
    auto begin() const { return this->template Keyed<&Base::KeyedValueOf>().begin(); }
    auto end() const { return this->template Keyed<&Base::KeyedValueOf>().end(); }

private:
    template <class Wanted>
    static auto Valued(const Wanted& wanted) {
        return [&wanted](KEYIter, const TValue& value) { return wanted(value); };
    }
};

}  // namespace game
