#include "platform/patch/ListCompressor.h"

#include <string_view>

#include "core/text/Text.h"

namespace game::QPatch::ListCompressor {

// Expand replaces the codes in this order: longer codes come before the letters that they are made of.
struct Word {
    std::string_view word, code;
};
constexpr Word kWords[] = {
    {"mobile_and", "\"A\""}, {"mobile_ios", "\"I\""},
    {"map_tileinfo", "MTI"}, {"battlemap_cellatbinfo", "BMCI"},
    {"assetbundle", "AB"},   {"customizing", "CU"},
    {"footstep", "FS"},      {"scimitar", "SC"},
    {"greeting", "GR"},      {"monster", "MO"},
    {"monarch", "MN"},       {"master", "MA"},
    {"sword", "SW"},         {"spear", "SP"},
    {"general", "G"},        {"greed", "R"},
    {"vehicle", "V"},        {"dungeon", "D"},
    {"attack", "A"},         {"event", "E"},
    {"quest", "Q"},          {"sound", "S"},
    {"magic", "M"},          {"normal", "O"},
    {"weapon", "W"},         {"troop", "T"},
    {"none", "N"},           {"hero", "H"},
    {"item", "I"},           {"battle", "B"},
    {"skill", "K"},          {"female", "<"},
    {"male", ">"},           {"hit", "*"},
};

static void Replace(std::string& name, std::string_view from, std::string_view to) {
    for (auto at = name.find(from); at != name.npos; at = name.find(from, at + to.size()))
        name.replace(at, from.size(), to);
}
std::string Expand(std::string name) {
    for (const Word& known : kWords) Replace(name, known.code, known.word);
    return name;
}
std::string Shorten(std::string name) {
    name = ToLower(name);
    for (const Word& known : kWords) Replace(name, known.word, known.code);
    return name;
}

}  // namespace game::QPatch::ListCompressor
