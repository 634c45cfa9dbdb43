// Holds back a gain that still flies to its counter: the counter shows less by this amount until the gain has landed or
// this object is gone.
//     HeldBack held(PointType::Food, 100);
//     if (held.Amount() < 1) co_return;  // there is no such counter, or nothing left to hold back
//     …
//     held.Land();                       // the counter jumps, with a "+100"
#pragma once
#include "ui/main/ResourcePointTopMenuBar.h"

namespace game {

class HeldBack {
public:
    using PointType = ResourcePointTopMenuBar::PointType;

    HeldBack(PointType type, std::int64_t gained);  // holds back at most what the player has
    HeldBack(HeldBack&& other) noexcept : m_type(other.m_type), m_amount(std::exchange(other.m_amount, 0)) {}
    HeldBack& operator=(HeldBack&&) = delete;
    ~HeldBack() { Release(); }

    std::int64_t Amount() const { return m_amount; }
    void Land();

    static std::int64_t Of(PointType type);  // held back by all objects together
    static bool Any();                       // counters don't tell of other gains while something flies

private:
    void Release();
    PointType m_type;
    std::int64_t m_amount = 0;
};

}  // namespace game
