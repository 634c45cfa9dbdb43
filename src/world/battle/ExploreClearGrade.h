// The clear grade of an explore battle: how many of its stage's conditions are met by now.
#pragma once
#include <functional>

namespace game::Util {

int ExploreBattle_ClearGradeCondition(const std::function<void(int condition, bool met)>& feedback = {});

}  // namespace game::Util
