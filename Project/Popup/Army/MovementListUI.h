#pragma once

#include "Project/Popup/List/RecyclerView.h"

struct ActionData;

// Marches as rows, each with its way, its time and what the player can do about it: "Popup/Army/MovementListUI". It
// follows the model by itself. Those against the player come first, until a march comes or goes; then all go by age.
class MovementListUI : public RecyclerView
{
public:
    using Filter = std::function<bool(const ActionData&)>;

    // Those that the filter lets through, in the order of a new list.
    static std::vector<Ptr<ActionData>> Marches(const Filter& filter);

    // Anew, from the top.
    void Show(Filter filter);
    // When the filter's answers have changed.
    void Refresh();
    void ShowMarchOf(int64_t hiredID);

private:
    void OnStart() override;
    void ShowEmptyMessageUI(bool isEmpty) override;

    Filter m_Filter;
};
