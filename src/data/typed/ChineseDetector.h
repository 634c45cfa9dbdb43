// Knows the characters that only simplified Chinese has. Text inputs don't accept them.
#pragma once

namespace game {

class ChineseDetector {
public:
    static void InitTable();  // at the client's start
    static bool IsChineseSimplified(char32_t codePoint);
    static void Clear();
};

}  // namespace game
