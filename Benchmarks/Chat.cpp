// Benchmarks of the chat. A long history must not make it slower.
#include "Benchmarks/Bench.h"
#include "Engine/Data/Json.h"
#include "Engine/Interface/ScrollView.h"
#include "Project/Global/Managers/Chatting/ChattingManager.h"
#include "Project/Popup/Common/View.h"
#include "Project/Popup/Community/ChattingPopup/ChattingMessageListUI.h"

namespace
{
struct ChatScreen
{
    // Fills the chat up to its limit, which is `history` lines.
    explicit ChatScreen(int history)
    {
        ChattingMgr().SettingComplete({.MaxListItemCount = history});
        const View popup = app.Root().Load("Prefabs/Popup/ChattingPopup");
        list = popup["ListUI"]->Add<ChattingMessageListUI>();
        view = popup.Get<ScrollView>("ItemPanel");
        list->ShowChannel(GLEnum::ChattingMessageType::Common);
        for (int line = 0; line < history; ++line)
            Hear();
    }

    void Hear()
    {
        const Json line =
            Json::Object({{"MessageID", ++lastID},
                          {"NickName", "Gu Yan"},
                          {"Country", "CN"},
                          {"MessageClass", 1},
                          {"ContentsFmID", 0},
                          {"Contents", "Shields against horses, horses against bows, bows against shields."},
                          {"CreatedTime", "2026-04-15 10:00:00"},
                          {"PositionGrade", 3},
                          {"PositionGradeFmID", ""}});
        Json reply = Json::Object({{"MessageList", Json::List()}});
        reply["MessageList"].Add(line);
        ChattingMgr().ExtractMessageData("C_0", reply);
        list->SetMessageListItem();
        app.Frame();
    }

    BenchApp app;
    Ref<ChattingMessageListUI> list;
    Ref<ScrollView> view;
    int64_t lastID = 0;
};

void ScrollAFullChat(benchmark::State& state)
{
    ChatScreen chat(100);
    chat.view->SetAmount(0.3f);
    int frame = 0;
    for (auto _ : state)
    {
        chat.view->MoveBy({0, frame++ / 64 % 2 == 0 ? 30.f : -30.f});
        chat.app.Frame();
    }
}
BENCHMARK(ScrollAFullChat);
LIMIT(ScrollAFullChat, 1);

void Listen(benchmark::State& state, int history)
{
    ChatScreen chat(history);
    for (auto _ : state)
        chat.Hear();
}

// Ten lines are enough to fill the chat window.
void NewLineInAShortChat(benchmark::State& state)
{
    Listen(state, 10);
}
BENCHMARK(NewLineInAShortChat);

void NewLineInAFullChat(benchmark::State& state)
{
    Listen(state, 100);
}
BENCHMARK(NewLineInAFullChat);
LIMIT(NewLineInAFullChat, 1.3, "NewLineInAShortChat");
} // namespace
