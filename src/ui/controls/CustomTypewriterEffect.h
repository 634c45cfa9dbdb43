// Shows a label's text letter by letter, as if it were being spoken. After setting a new text, call ResetForSetNewText:
//     lblTalk->text = line;
//     typewriter->ResetForSetNewText();
//     if (typewriter->IsActive()) typewriter->Finish();  // the first touch shows all, the second goes on
#pragma once
#include "engine/ScrollView.h"

namespace game {

class CustomTypewriterEffect : public Component, public TouchListener {
public:
    Setting<int> charsPerSecond{"charsPerSecond", 20};
    Setting<float> fadeInTime{"fadeInTime", 0};                     // seconds; 0 shows letters at once
    Setting<float> delayOnPeriod{"delayOnPeriod", 0};               // extra seconds after each sentence
    Setting<float> delayOnNewLine{"delayOnNewLine", 0};             // extra seconds after each line
    Setting<bool> useLineOnebyOne{"useLineOnebyOne", false};        // shows whole lines instead of letters
    Setting<bool> useSkip{"useSkip", true};                         // a touch shows all that is left
    Setting<bool> keepFullDimensions{"keepFullDimensions", false};  // the label has the size of the whole text
    Link<ScrollView> scrollView{"scrollView"};
    Event<void()> onFinished;
    static inline Ref<CustomTypewriterEffect> current;  // whose onFinished is being called, else null

    bool IsActive() const { return m_active; }
    void ResetToBeginning() { m_reset = true; }
    void ResetForSetNewText();
    void Finish();
    void SkipTextDirection();  // shows all but the last letter, which follows in the next frame
    bool IsTypewriteDirectionEnd() const { return !m_active && !m_endedNow; }  // true from the frame after the end
    void RestoreLabelText();

    void awake() override;
    void onEnable() override;
    void onDisable() override { RestoreLabelText(); }
    void update() override;
    void touchClicked() override;

private:
    struct Fade {
        std::size_t begin, end;
        float alpha;
    };
    void Begin();
    void Step();
    void Show();
    void TellEnd();
    double DelayAfter(std::size_t shown, std::size_t next) const;

    Bound<Label> m_label{""};
    std::string m_fullText;
    std::size_t m_offset = 0;  // the text is shown up to here
    double m_nextTime = 0;     // when the next letter is due; 0: at once
    std::vector<Fade> m_fades;
    bool m_reset = true, m_active = false, m_endedNow = false;
};

}  // namespace game
