#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Community.h"

#include <deque>

class ScrollView;
struct ChattingMessageData;

// The lines of one channel on a CommonListUI, the oldest on top, with a date before each day's first. A row is laid out
// once and never moves, and only those in the window are active: a long history costs no more than a short one.
class ChattingMessageListUI : public Component
{
public:
    // From the chat client's store, anew.
    void ShowChannel(GLEnum::ChattingMessageType channel);
    // The same for another black list. A reader who has scrolled back goes on with the line that is on top.
    void ResetMessageListItem();
    // Appends what has come since. It follows the newest line unless the reader has scrolled back.
    void SetMessageListItem();
    bool IsEmpty() const { return m_Rows.empty(); }

private:
    struct Row
    {
        Ref<SceneObject> object;
        float top = 0; // below the list's origin
        float height = 0;
        // None for a date.
        std::optional<int64_t> messageID;
    };

    void OnCreate() override;
    void Append(const Ptr<ChattingMessageData>& message);
    Row& AddRow(std::string_view original, std::optional<int64_t> messageID = {});
    void DropOldest();
    void ShowRowsInWindow();
    bool IsAtEnd() const;
    // Below the list's origin, as the tops of the rows.
    float WindowTop() const;
    float End() const { return m_Rows.empty() ? 0 : m_Rows.back().top + m_Rows.back().height; }

    GLEnum::ChattingMessageType m_Channel = GLEnum::ChattingMessageType::None;
    Ref<ScrollView> m_ScrollView;
    std::deque<Row> m_Rows;
    int m_MessageCount = 0;
    int64_t m_LastMsgID = -1;
    std::optional<DateTime> m_BeforeDateTime;
};
