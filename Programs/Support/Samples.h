#pragma once

#include <functional>
#include <string>
#include <vector>

// The dialogs, frames, lists and toasts, opened by their own code with made-up contents and the language's own texts:
// their templates alone show little of them. ./look draws these, and a test holds each to be tidy.
namespace Samples
{
struct Sample
{
    // That of its template below Prefabs/; further samples of one template add a word after a dot.
    std::string name;
    std::function<void()> open;
    bool asksServer = false;
};

const std::vector<Sample>& All();
// None for a name that has no sample.
const Sample* Find(std::string_view name);

// The town, for samples to lie over.
void ShowBackdrop();
} // namespace Samples
