// How well a battle was won, in stars. A tap on them tells how to get more, as long as there are more.
//     ClearGradeStars grade{"clearGrade"};
//     grade.Bind(*this);              // in OnBuilt
//     grade.Show(won, result.grade);  // when it opens
#pragma once
#include "ui/controls/Controls.h"

namespace game {

class ClearGradeStars : WindowPart {
public:
    explicit ClearGradeStars(const char* name) : m_part(name) {}
    void Bind(GUIDisplay& window);
    void Show(bool won, int grade);  // after a defeat there is nothing to see

    struct Part {
        static constexpr int kMost = 3;
        Bound<SceneObject> go_GradeRoot{"go_GradeRoot"};
        Bound<Button> btn_GradeRoot{"go_GradeRoot/btn_GradeRoot"};
        BoundList<SceneObject> go_Grades{"go_GradeRoot/go_Grades", kMost};
        Bound<Widget> go_ToolTip{"go_ToolTip"};  // its text belongs to the layout
    };
    Part* operator->() const { return &*m_part; }

private:
    Routine ShowToolTip();
    BoundGroup<Part> m_part;
    RoutineHandle m_explaining;  // while the tool tip is shown, or about to be
    int m_grade = 0;
};

}  // namespace game
