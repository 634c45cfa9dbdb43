// Shows in stars how well a battle was won. After a victory, a tap on them tells how to get more, unless the player has
// them all.
//     ClearGradeStars grade{"clearGrade"};
//     grade.Bind(*this);                    // in OnBuilt
//     grade.Show(won, result.grade, text);  // when it opens
// They can also be shown after a defeat, and explain themselves without a tap:
//     grade.ShowAlways(won, result.grade, text);
//     grade.Explain(*this);
#pragma once
#include "ui/controls/Controls.h"

namespace game {

class ClearGradeStars : WindowPart {
public:
    explicit ClearGradeStars(const char* name) : m_part(name) {}
    void Bind(GUIDisplay& window);
    // Shows nothing after a defeat. Without an explanation, a tap does nothing.
    void Show(bool won, int grade, const std::string& explanation);
    void ShowAlways(bool won, int grade, const std::string& explanation);
    void Explain(GUIDisplay& window);

    struct Part {
        static constexpr int kMost = 3;
        Bound<SceneObject> go_GradeRoot{"go_GradeRoot"};
        Bound<Button> btn_GradeRoot{"go_GradeRoot/btn_GradeRoot"};
        BoundList<SceneObject> go_Grades{"go_GradeRoot/go_Grades", kMost};
        Bound<Widget> go_ToolTip{"go_ToolTip"};
        Bound<Label> lbl_ToolTip{"go_ToolTip/lbl_ToolTip"};
    };
    Part* operator->() const { return &*m_part; }

private:
    Routine ShowToolTip();
    BoundGroup<Part> m_part;
    RoutineHandle m_explaining;  // runs while the tool tip is shown, or about to be
    int m_grade = 0;
    bool m_hasWon = false, m_isMute = false;
};

}  // namespace game
