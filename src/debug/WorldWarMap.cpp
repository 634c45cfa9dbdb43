/*
 * Copies the table of the war field into lists that can be edited, and writes them back as
 * tab-separated text. Load fills the constants and four sections; Save returns the text and leaves
 * writing the file to its caller. For each row type, Columns lists the fields with their names,
 * types, descriptions and a function that makes a cell. AddSection goes through that one list for
 * the descriptions, names, types and rows, which keeps them all in the same order.
 */
#include "debug/WorldWarMap.h"

#include "data/loading/TableLayout.h"

namespace game {

using Source = WorldWarMap::Table;

// Replaces whatever the map held, so it can be called again. Since Add skips a KIND that is
// already there, the first of several rows with the same KIND is kept.
void WorldWarMap::Load(const Table& table) {
    const auto take = [](auto& section, const auto& rows) {
        section.clear();
        for (const auto& row : rows) section.Add(row);
    };
    take(MinePosition, table.GetMINEPOSITION());
    take(LockRegion, table.GetLOCKREGION());
    take(HQPosition, table.GetHQPOSITION());
    take(Mine, table.GetMINE());
    // The three constants belong to the table's type, so they don't depend on the instance that
    // was passed.
    LOCK_REGION_UNIT_SIZE = Table::LOCK_REGION_UNIT_SIZE;
    USER_MAX_HARVEST = Table::USER_MAX_HARVEST;
    USER_GAIN_RATE = Table::USER_GAIN_RATE;
    OriginFilePath = std::string(table.Layout().file) + ".qdt";
}

// The saved file has descriptions for those who edit it, in their language.

static std::string Cell(std::string_view text) {
    return std::string(text);
}
// Narrower numbers, such as the 16-bit USER_MAX_HARVEST, are widened to this overload without
// loss.
static std::string Cell(std::int64_t number) {
    return std::to_string(number);
}
static std::string Cell(const ObjID& id) {
    return id.ToStringContentIDSimple();
}
// The last id gets a semicolon too: ids A and B give "A;B;". An empty list gives an empty cell.
static std::string Cell(const List<ObjID>& ids) {
    std::string text;
    for (const ObjID& id : ids) text += Cell(id) + ";";
    return text;
}
// Because `cell` is a plain function pointer, fields of different types fit into one constexpr
// array.
template <class Row>
struct Column {
    std::string_view name, type, about;
    std::string (*cell)(const Row&);
};
// Makes a separate function for each field. The field's type picks the Cell overload at compile
// time, so a field of a new type may need an overload of its own.
template <class Row, auto Member>
static std::string CellOf(const Row& row) {
    return Cell(row.*Member);
}
// Relies on the alias Row in the struct where it is used. COLUMN(PosX, "sn32", "...") takes both
// the text "PosX" and the member Row::PosX from the first argument, so renaming a field in the
// table also changes its name in the saved file.
#define COLUMN(name, type, about) \
    { #name, type, about, &CellOf < Row, &Row::name> }

static constexpr std::string_view kKey = "(키) 구분용 KIND. 겹치지 않게 설정.", kComment = "코멘트 기획용";

// Declared without a body, so that saving a section whose row type has no list of columns fails to
// compile.
template <class Row>
struct Columns;
template <>
struct Columns<Source::tagLOCKREGION> {
    using Row = Source::tagLOCKREGION;
    static constexpr std::string_view title = "영토 개방 제어용 테이블 (LockRegion)", name = "LockRegion";
    // This order is the order of the columns in the file, whatever the order of the fields in the
    // row. A field that isn't listed here isn't saved.
    static constexpr Column<Row> all[] = {
        COLUMN(KIND, "un16:k", kKey),
        COLUMN(Comment, "string:c", kComment),
        COLUMN(Group, "un16", "영토 그룹. 영토 개방 처리 시에 그룹 별로 같이 개방."),
        COLUMN(StartPosX, "sn32", "영토 사각형의 좌측 하단(Left Bottom) X좌표"),
        COLUMN(StartPosY, "sn32", "영토 사각형의 좌측 하단(Left Bottom) Y좌표"),
        COLUMN(EndPosX, "sn32", "영토 사각형의 우측 상단(Right Top) X좌표"),
        COLUMN(EndPosY, "sn32", "영토 사각형의 우측 상단(Right Top) Y좌표"),
        COLUMN(EffectOn, "un16", "연출 ON/OFF 제어"),
        COLUMN(TextChat, "string", "채팅에 등장할 안내 메시지"),
        COLUMN(TextMsg, "string:c", "토스트 메시지에 등장할 안내 메시지"),
    };
};
template <>
struct Columns<Source::tagHQPOSITION> {
    using Row = Source::tagHQPOSITION;
    static constexpr std::string_view title = "연맹 본부 위치 제어용 테이블 (HQPosition)", name = "HQPosition";
    static constexpr Column<Row> all[] = {
        COLUMN(KIND, "un16:k", kKey),
        COLUMN(Comment, "string:c", kComment),
        COLUMN(PosX, "sn32", "X좌표"),
        COLUMN(PosY, "sn32", "Y좌표"),
    };
};
template <>
struct Columns<Source::tagMINE> {
    using Row = Source::tagMINE;
    static constexpr std::string_view title = "보석광산 종류별 기본 데이터 테이블 (Mine)", name = "Mine";
    static constexpr Column<Row> all[] = {
        COLUMN(KIND, "un16:k", kKey),
        COLUMN(Comment, "string:c", kComment),
        COLUMN(Name, "string:c", "이름 텍스트키"),
        COLUMN(NameDesc, "string:c", "설명 텍스트키"),
        COLUMN(GainForHour, "un16", "시간당 자원 획득량"),
        COLUMN(MaxAmount, "un16", "최대 보관량"),
        COLUMN(HeadUpDisplayRate, "un16:c", "현재 보관량이 최대 보관량의 몇 %이면 헤드업을 표시할것인가(만분위)"),
        COLUMN(SpritePortraitKey, "string:c", "초상화 스프라이트키"),
        COLUMN(AssetName, "string:c", "모델링"),
        COLUMN(Icon, "string:c", "아이콘 스프라이트키"),
        COLUMN(Level, "un16", "레벨"),
        COLUMN(RankPoint, "un16", "랭킹용 포인트"),
        COLUMN(UserPoint, "sn64", "세계대전 개인 포인트"),
        COLUMN(GuildPoint, "sn64", "세계대전 연맹 포인트"),
        COLUMN(AlliancePoint, "sn64", "세계대전 세력 포인트"),
        COLUMN(UpdateInterval, "sn64", "세계대전 포인트 갱신 주기 (초 단위)"),
    };
};
// A row names its mine by MineID, whose description calls it the KIND in the table of mines. Buff
// is a list, so its cell comes from the overload that joins ids with semicolons.
template <>
struct Columns<Source::tagMINEPOSITION> {
    using Row = Source::tagMINEPOSITION;
    static constexpr std::string_view title = "보석광산 위치 제어 테이블 (MinePosition)", name = "MinePosition";
    static constexpr Column<Row> all[] = {
        COLUMN(KIND, "un16:k", kKey),
        COLUMN(Comment, "string:c", kComment),
        COLUMN(MineID, "OBJID(EnumCategory)", "보석광산 데이터 테이블 KIND ID"),
        COLUMN(PosX, "sn32", "X좌표"),
        COLUMN(PosY, "sn32", "Y좌표"),
        COLUMN(Buff, "[OBJID(EnumCategory)]", "보석광산 1개에 붙는 버프"),
    };
};

// Copies the parts before it returns, so views of temporary strings, such as the results of Cell
// in Save, live long enough.
static void AddLine(std::string& text, std::initializer_list<std::string_view> parts) {
    for (const std::string_view part : parts) text += part;
    text += '\n';
}
template <class Row>
static void AddSection(std::string& text, const WorldWarMap::Section<Row>& rows) {
    using Columns = Columns<Row>;
    text += "\n\n\n";
    AddLine(text, {";", Columns::title});
    // Gives each column a line of its own with its description, starting with a semicolon like the
    // title.
    for (const auto& column : Columns::all) AddLine(text, {";", column.name, "\t\t;", column.about});
    AddLine(text, {"[FieldNames]"});
    // append returns the text itself, so the tab goes behind the name just added. Names, types and
    // cells all end with a tab, even the last one in a line, which gives the three kinds of line
    // the same number of tabs.
    for (const auto& column : Columns::all) text.append(column.name) += '\t';
    text += '\n';
    for (const auto& column : Columns::all) text.append(column.type) += '\t';
    text += '\n';
    AddLine(text, {"[", Columns::name, "]"});
    // Rows come in the order of their insertion. An empty section still gets its title, names and
    // types.
    for (const Row& row : rows) {
        for (const auto& column : Columns::all) text.append(column.cell(row)) += '\t';
        text += '\n';
    }
}
std::string WorldWarMap::Save() const {
    std::string text =
        "QVER:202004.1\n"
        ";세계대전용 필드 관련 데이터 QDT\n"
        ";세계대전 전용 맵툴로 파일 쓰기 및 읽기가 되는 QDT 입니다\n"
        ";대체적으로 맵툴 코드 수정 작업을 동반해야 합니다\n\n\n\n"
        "[CONST]\n";
    // A constant takes one line: name, value, type and description, separated by tabs. A size of
    // 10 begins as LOCK_REGION_UNIT_SIZE, tab, 10, tab, sn32.
    AddLine(text, {"LOCK_REGION_UNIT_SIZE\t", Cell(LOCK_REGION_UNIT_SIZE),
                   "\tsn32\t; (영토 개방) 잠금 영역 분할 단위 (맵 전체를 이 값만큼 분할하여 단위로 삼습니다)"});
    AddLine(text, {"USER_MAX_HARVEST\t", Cell(USER_MAX_HARVEST), "\tun16\t; (보석 광산) 유저 일일 수확가능 횟수"});
    // The description gives the rate in ten-thousandths, so 2500 means 25 percent.
    AddLine(text,
            {"USER_GAIN_RATE\t", Cell(USER_GAIN_RATE), "\tun16\t; (보석 광산) 수확한 유저의 자원 획득 비율 (만분위)"});
    // The order of the sections in the file is set here and differs from the order in which Load
    // fills them.
    AddSection(text, LockRegion);
    AddSection(text, HQPosition);
    AddSection(text, Mine);
    AddSection(text, MinePosition);
    return text;
}

}  // namespace game
