#pragma once

#include "Engine/Core/DateTime.h"
#include "Engine/Core/Ptr.h"
#include "Engine/Scene/SceneObject.h"
#include "Project/Data/GLEnum/Community.h"

#include <deque>

class ScrollView;
struct ChattingMessageData;

// Shows the lines of one chat channel on a CommonListUI, the oldest at the top, with a date before the first line of
// each day. A row is laid out once and never moves, and only the visible rows are active, so a long history costs no
// more than a short one.
class ChattingMessageListUI : public Component
{
public:
    // Fills the list with the messages of this channel that the chat client has stored.
    void ShowChannel(GLEnum::ChattingMessageType channel);
    // Shows the channel again after the black list has changed. If the player has scrolled back, the line at the top
    // stays there.
    void ResetMessageListItem();
    // Appends the lines that have arrived since the last call. Scrolls to the newest line, unless the player has
    // scrolled back.
    void SetMessageListItem();
    bool IsEmpty() const { return m_Rows.empty(); }

private:
    struct Row
    {
        Ref<SceneObject> object;
        float top = 0; // the distance from the list's origin down to the row
        float height = 0;
        // Empty if the row shows a date.
        std::optional<int64_t> messageID;
    };

    void OnCreate() override;
    void Append(const Ptr<ChattingMessageData>& message);
    Row& AddRow(std::string_view original, std::optional<int64_t> messageID = {});
    void DropOldest();
    void ShowRowsInWindow();
    bool IsAtEnd() const;
    // The top edge of the visible part, measured like `Row::top`.
    float WindowTop() const;
    float End() const { return m_Rows.empty() ? 0 : m_Rows.back().top + m_Rows.back().height; }

    GLEnum::ChattingMessageType m_Channel = GLEnum::ChattingMessageType::None;
    Ref<ScrollView> m_ScrollView;
    std::deque<Row> m_Rows;
    int m_MessageCount = 0;
    int64_t m_LastMsgID = -1;
    std::optional<DateTime> m_BeforeDateTime;
};
