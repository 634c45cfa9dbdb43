// Tells what a battle is about as it begins: a title and a line below it, which come and go by themselves.
//     Open<GUI_BattleIntro>({.TextValues = {titleKey, lineKey}, .playTime = 2});
#pragma once
#include <string>
#include <vector>

#include "engine/Animator.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BattleIntro final : public WindowDisplay {
public:
    struct PARAM {
        std::vector<std::string> TextValues;  // text keys
        float playTime = 0;                   // seconds
    };
    Bound<Animator> aniTitle{"aniTitle"};
    Bound<Label> lblTitle{"aniTitle/lblTitle"}, lblBody{"aniTitle/lblBody"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowTexts();
    Routine Direct();

    PARAM m_param;
    RoutineHandle m_directing;
};

}  // namespace game
