// Checks and cleans what players type: names, notices, mail and chat.
//     if (Util::HasBannedWordInWord(name)) return Warn();
//     if (const auto marked = Util::ChangeColor_BannedWord(name)) lblName->text = *marked;
//     chat.Message = Util::CorrectBannedWord(chat.Message, Util::CheckFull::Yes);
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace game::Util {

struct BannedWordDefine {
    static constexpr std::string_view SPLIT_WORD_FOR_CHECK = " \t\r\n", SPLIT_WORD_FOR_CORRECT = " ",
                                      CORRECT_CHAR = "*", BAN_CHAR = "!@#$%^&*;:'\"<>{}[]",
                                      SPECIAL_CHAR = "!@#$%^&*\r\n\t ;:'\"<>{}[]",
                                      SPECIAL_CHAR_ALLOW_SPACE = "!@#$%^&*\t;:'\"<>{}[]", FORMAT_CHAR = "<>{}";
};

// These return what they found, or an empty text.
std::string FindBannedCharacter(std::string_view word);    // the word itself
std::string FindBannedWord(std::string_view word);         // the word itself
std::string FindIncludeBannedWord(std::string_view word);  // the first banned part, in lower case

enum class CheckFull { No, Yes };  // whether a banned part inside of a word counts as well

bool HasBannedCharacterInWord(std::string_view word);
bool HasBannedWordInWord(std::string_view word, CheckFull full = CheckFull::No);
bool HasBannedWordInSentence(std::string_view sentence, CheckFull full = CheckFull::No);

// The text with everything forbidden in red; nothing when the text is fine.
std::optional<std::string> ChangeColor_BanChar(std::string_view text);
std::optional<std::string> ChangeColor_FormatChar(std::string_view text);
std::optional<std::string> ChangeColor_BannedCharacter(std::string_view text);
std::optional<std::string> ChangeColor_BannedWord(std::string_view text);  // marks banned parts of words

std::string CorrectBannedWord(std::string_view text, CheckFull full = CheckFull::No);  // banned words become "***"

bool IsNumericWord(std::string_view text);       // a whole number of 32 bits
bool IsAlphaNumericWord(std::string_view text);  // only ASCII, signs and blanks included
// These four tell whether the text contains such a character.
bool IsBanChar(std::string_view text);
bool IsSpecialChar(std::string_view text);
bool IsSpecialCharAllowSpace(std::string_view text);
bool IsFormatChar(std::string_view text);

}  // namespace game::Util
