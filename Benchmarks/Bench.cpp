#include "Benchmarks/Bench.h"

#include "Engine/Core/Format.h"
#include "Engine/Data/Files.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/DrawTarget.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Templates.h"

#include <fstream>
#include <iostream>

namespace
{
// A measurement that runs only once, unlike a benchmark, which runs in rounds.
struct Play
{
    std::string_view name;
    std::vector<Figure> (*measure)();
    // Short measurements run by default. The others run only when the command line names them.
    bool isShort = false;
};
// `MeasureStart` comes first, because it measures the memory of the whole process.
constexpr Play PLAYS[] = {{"Start", MeasureStart, true},
                          {"Story", MeasureStory, true},
                          {"Popups", MeasurePopups},
                          {"Roads", MeasureRoads},
                          {"Tour", MeasureTour}};

std::map<std::string, Limit>& Limits()
{
    static std::map<std::string, Limit> limits;
    return limits;
}

class NoTarget : public DrawTarget
{
    void Begin(int, int, Color) override {}
    void SetClip(const Rect&) override {}
    void Draw(const std::shared_ptr<Texture>&, std::span<const Vertex>) override {}
    void End() override {}
};

// Keeps the fastest round of each benchmark, measured in processor time, since other work on the machine can only make
// a round slower.
class BestRounds : public benchmark::BenchmarkReporter
{
public:
    // The best round of each benchmark, in the order in which the benchmarks are declared.
    std::map<int64_t, Figure> m_Figures;
    bool m_AllMeasured = true;

private:
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const Run& run : runs)
            if (const std::string* failure = FailureOf(run))
            {
                std::cout << Format("{0,-30} not measured: {1}\n", run.benchmark_name(), *failure);
                m_AllMeasured = false;
                return;
            }
            else if (run.run_type == Run::RT_Iteration)
                Keep(run);
    }

    // Returns the error message of a failed run, or null. Older versions of the library use other member names.
    template <typename AnyRun>
    static const std::string* FailureOf(const AnyRun& run)
    {
        if constexpr (requires { run.skipped; })
            return run.skipped ? &run.skip_message : nullptr;
        else
            return run.error_occurred ? &run.error_message : nullptr;
    }

    void Keep(const Run& run)
    {
        const std::string name = run.benchmark_name();
        const auto limit = Limits().find(name);
        const Figure figure{name, run.cpu_accumulated_time * 1000 / double(run.iterations), "ms",
                            limit != Limits().end() ? std::optional(limit->second) : std::nullopt};
        Figure& best = m_Figures.try_emplace(run.family_index, figure).first->second;
        best.value = std::min(best.value, figure.value);
    }
};

struct Verdict
{
    std::string text;
    bool isKept = true;
};

Verdict Judge(const Figure& figure, const std::vector<Figure>& all)
{
    if (!figure.limit)
        return {"to compare with"};
    const auto& [most, otherName] = *figure.limit;
    if (otherName.empty())
        return {Format("limit {0} {1}", most, figure.unit), figure.value <= most};
    const auto other = std::ranges::find(all, otherName, &Figure::name);
    if (other == all.end())
        return {"its limit needs " + otherName};
    const double factor = figure.value / other->value;
    return {Format("{0:0.00} x {1}, limit {2} x", factor, otherName, most), factor <= most};
}

// Prints a line for each figure, and returns whether all keep their limits.
bool Print(const std::vector<Figure>& figures)
{
    bool allKept = true;
    for (const Figure& figure : figures)
    {
        const auto [text, isKept] = Judge(figure, figures);
        std::cout << Format("{0,-30}{1,10:0.0000} {2}   {3}{4}{5}\n", figure.name, figure.value, figure.unit, text,
                            isKept ? "" : "   TOO MUCH", figure.place.empty() ? "" : "   " + figure.place);
        allKept = allKept && isKept;
    }
    return allKept;
}
} // namespace

bool SetLimit(std::string benchmark, Limit limit)
{
    return Limits().emplace(std::move(benchmark), std::move(limit)).second;
}

double ThreadMilliseconds()
{
    timespec spent{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &spent);
    return double(spent.tv_sec) * 1e3 + double(spent.tv_nsec) / 1e6;
}

double Megabytes(const std::string& name)
{
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    for (std::string word; status >> word;)
        if (word == name + ":")
            status >> kilobytes;
    return kilobytes / 1024;
}

BenchApp::BenchApp() : Application(DeviceFacts()) {}

std::string BenchApp::Define(const std::string& xml)
{
    const std::string path = Format("Bench/{0}", ++m_Templates);
    Single<Templates>().Define(path, xml);
    return path;
}

void BenchApp::Frame()
{
    Step();
    if (NoTarget target; Stage::Current().Refresh())
        Stage::Current().Draw(target);
}

int main(int count, char** arguments)
try
{
    // Work in a temporary folder, since an application without a data folder writes into the current folder.
    const TemporaryFolder scratch;
    std::filesystem::current_path(scratch.path);
    benchmark::Initialize(&count, arguments);
    const std::string pattern = benchmark::GetBenchmarkFilter();
    std::vector<Figure> figures;
    for (const auto& [name, measure, isShort] : PLAYS)
        if (pattern == name || (pattern == "." && isShort))
            std::ranges::copy(measure(), std::back_inserter(figures));

    BestRounds rounds;
    if (pattern == "." || figures.empty())
        benchmark::RunSpecifiedBenchmarks(&rounds);
    for (const auto& [place, figure] : rounds.m_Figures)
        figures.push_back(figure);
    return Print(figures) && rounds.m_AllMeasured && !figures.empty() ? EXIT_SUCCESS : EXIT_FAILURE;
}
catch (const std::exception& failure)
{
    std::cerr << "bench: " << failure.what() << "\n";
    return EXIT_FAILURE;
}
