// The player's heroes.
#pragma once

namespace game {
class ObjID;
struct HeroGradeRow;

class HeroContainer {
public:
    static int Count();
    static const HeroGradeRow* GetNextQDTGRADE(const ObjID& hero);  // null at his last grade
};

}  // namespace game
