#include "Benchmarks/Bench.h"

#include "Engine/Core/Format.h"
#include "Engine/Device/DeviceFacts.h"
#include "Engine/Draw/DrawTarget.h"
#include "Engine/Interface/Stage.h"
#include "Engine/Scene/Templates.h"

#include <iostream>

namespace
{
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

// A line for each benchmark. It counts the processor's time, which other work on the machine disturbs least.
class LimitReporter : public benchmark::BenchmarkReporter
{
public:
    bool AllKept() const { return m_AllKept; }

private:
    bool ReportContext(const Context&) override { return true; }

    void ReportRuns(const std::vector<Run>& runs) override
    {
        for (const Run& run : runs)
        {
            const std::string name = run.benchmark_name();
            if (run.error_occurred)
            {
                std::cout << Format("{0,-30} not measured: {1}", name, run.error_message) << std::endl;
                m_AllKept = false;
                continue;
            }
            m_Milliseconds[name] = run.cpu_accumulated_time * 1000 / double(run.iterations);
            std::cout << Format("{0,-30}{1,10:0.0000} ms   {2}", name, m_Milliseconds[name], Judge(name)) << std::endl;
        }
    }

    std::string Judge(const std::string& name)
    {
        const auto found = Limits().find(name);
        if (found == Limits().end())
            return "to compare with";
        const auto& [most, other] = found->second;
        if (!other.empty() && !m_Milliseconds.contains(other))
            return "its limit needs " + other;
        const double figure = m_Milliseconds[name] / (other.empty() ? 1 : m_Milliseconds[other]);
        m_AllKept = m_AllKept && figure <= most;
        const std::string text =
            other.empty() ? Format("limit {0} ms", most) : Format("{0:0.00} x {1}, limit {2} x", figure, other, most);
        return figure <= most ? text : text + "   TOO SLOW";
    }

    std::map<std::string, double> m_Milliseconds;
    bool m_AllKept = true;
};
} // namespace

bool SetLimit(std::string benchmark, Limit limit)
{
    return Limits().emplace(std::move(benchmark), std::move(limit)).second;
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
{
    benchmark::Initialize(&count, arguments);
    LimitReporter reporter;
    return benchmark::RunSpecifiedBenchmarks(&reporter) > 0 && reporter.AllKept() ? EXIT_SUCCESS : EXIT_FAILURE;
}
