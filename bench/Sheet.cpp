// A list of 10,000 rows: a frame while a finger moves it, and one in which it is filled anew.
#include <benchmark/benchmark.h>

#include "engine/Frame.h"
#include "engine/Test.h"
#include "ui/sheets/UISheet.h"
#include "ui/sheets/UISheetScrollView.h"

using namespace game;

// Times frames of a sheet that holds 10,000 rows, once while it scrolls and once while its rows
// are replaced. Each benchmark puts a UISheet on a new SceneObject, hands it rows through SetItems
// with Block as the type that shows them, and lets step() run a frame. Block writes the row's
// number into its labels.
struct Row {
    int kind = 0;
};
struct Block : UISheetBlock<Row> {
    BoundList<Label> labels{"lbl", 12};
    BoundList<Button> buttons{"btn", 3};
    void OnUpdatedBlock(const Row& row) override {
        for (const auto& label : labels) label->text = std::to_string(row.kind);
    }
};

static void SheetOf10000RowsScrolls(benchmark::State& state) {
    reset();
    auto& sheet = (new SceneObject("sheet"))->add<UISheet>();
    std::vector<Row> rows(10'000);
    for (int i = 0; i < 10'000; ++i) rows[static_cast<std::size_t>(i)].kind = i;
    sheet.SetItems<Block>(std::move(rows));
    step();
    float moved = 0;
    const float speed = static_cast<float>(state.range(0));
    for (auto _ : state) {
        moved += speed;
        // Starts again from the top before the list runs out: at 2000 units a frame, frame 451
        // brings moved to 902,000 and sets it back to 0.
        if (moved > 900'000) sheet.SetViewPosition(0, moved = 0);
        sheet.GetScrollView().moveRelative({0, speed, 0});
        step();
    }
    reset();
}
BENCHMARK(SheetOf10000RowsScrolls)->ArgName("unitsAFrame")->Arg(30)->Arg(300)->Arg(2000)->Unit(benchmark::kMicrosecond);

static void SheetOf10000RowsIsFilledAnew(benchmark::State& state) {
    reset();
    auto& sheet = (new SceneObject("sheet"))->add<UISheet>();
    for (auto _ : state) {
        // The vector is built inside the loop, so making the rows counts too.
        sheet.SetItems<Block>(std::vector<Row>(10'000));
        step();
    }
    reset();
}
BENCHMARK(SheetOf10000RowsIsFilledAnew)->Unit(benchmark::kMicrosecond);
