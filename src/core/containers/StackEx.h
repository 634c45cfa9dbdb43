// A stack that holds each item once: pushing an item again moves it to the top, and any item can be removed.
#pragma once
#include <algorithm>
#include <vector>

#include "core/Ptr.h"

namespace game {

template <class T>
class StackEx : public std::vector<Ptr<T>> {  // the last one is the top
public:
    Ptr<T> Peek() const { return this->empty() ? nullptr : this->back(); }
    void Push(Ptr<T> item) {
        if (item) std::erase(*this, item);
        this->push_back(std::move(item));
    }
    // Removes and returns the top, or the given item wherever it is; null if the stack doesn't have it.
    Ptr<T> Pop(const Ptr<T>& item = nullptr) {
        const auto found = item ? std::ranges::find(*this, item) : this->end() - (this->empty() ? 0 : 1);
        if (found == this->end()) return nullptr;
        Ptr<T> popped = std::move(*found);
        this->erase(found);
        return popped;
    }
};

}  // namespace game
