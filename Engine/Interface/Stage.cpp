#include "Engine/Interface/Stage.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Draw/Atlas.h"
#include "Engine/Interface/Panel.h"
#include "Engine/Interface/StagedWidget.h"
#include "Engine/Interface/Widget.h"
#include "Engine/Scene/Application.h"

#include <algorithm>
#include <array>
#include <cmath>

// The active widgets of one panel on one layer, and their batches.
struct StageGroup
{
    // The layer, then the panel's depth and its serial number.
    using Order = std::tuple<int, int, int64_t>;
    // What all widgets of the group have in common, since they have the same panel and camera.
    struct Setting
    {
        float pixelsPerUnit = 0;
        // The place of the world's (0, 0) on the screen, in pixels from the upper left.
        Vec2 origin;
        float alpha = 0;
        Order order;

        friend bool operator==(const Setting&, const Setting&) = default;
    };
    struct Batch
    {
        std::shared_ptr<Texture> texture;
        bool isSoft = false;
        size_t vertices = 0;
        // The index after the batch's last vertex in `StageGroup::vertices`.
        size_t end = 0;
    };
    // The vertices of one widget with one texture, and the batch that they belong to.
    struct Piece
    {
        size_t batch;
        std::span<const Vertex> vertices;
    };

    Ref<Panel> panel;
    Layer layer = Layer::Interface;
    std::vector<StagedWidget*> members;

    Setting setting;
    Rect clip;
    bool needsSorting = false;
    bool needsRebuild = false;
    // A label of this group is growing or shrinking, and its glyphs were rendered for another size. They must be
    // rendered again once the label's size stays the same.
    bool isUnsettled = false;
    // The area, in pixels, where an opaque widget of the group hides everything below it.
    Rect opaque;
    // An opaque widget hides the group, so it is neither built nor drawn.
    bool isCovered = false;
    // The area of the widgets that have left the group since it was last built. It must be repainted.
    Rect vacated;

    std::vector<Vertex> vertices;
    std::vector<Batch> batches;
    std::vector<Piece> pieces;
};

namespace
{
constexpr Color BARS = Color::Rgb(0x000000);

void Join(StageGroup& group, StagedWidget& staged)
{
    staged.group = &group;
    staged.indexInGroup = group.members.size();
    staged.needsPlacing = true;
    group.members.push_back(&staged);
    group.needsSorting = group.needsRebuild = true;
}

StageGroup::Order OrderOf(const StageGroup& group)
{
    const Panel* panel = group.panel.Get();
    return {-int(group.layer), panel ? panel->Depth() : 0, panel ? panel->Serial() : 0};
}

bool IsDrawnBefore(const std::unique_ptr<StageGroup>& a, const std::unique_ptr<StageGroup>& b)
{
    return OrderOf(*a) < OrderOf(*b);
}

Vec2 Rounded(Vec2 point)
{
    return {std::floor(point.x + 0.5f), std::floor(point.y + 0.5f)};
}

// Rounds to 1/64 pixel, so that the parts of a sliced sprite meet exactly.
Vec2 OnGrid(Vec2 point)
{
    constexpr Vec2 LOSES_THE_REST{196608, 196608};
    return point + LOSES_THE_REST - LOSES_THE_REST;
}

Affine WorldToPixels(const StageGroup::Setting& setting)
{
    return {{setting.pixelsPerUnit, 0}, {0, -setting.pixelsPerUnit}, setting.origin};
}

// Checks whether the group's panel or camera has changed, since panels and cameras don't report their changes.
void FollowPanelAndCamera(StageGroup& group, float screenHeight)
{
    const CameraView view = Camera::ViewOf(group.layer);
    const Panel* panel = group.panel.Get();
    const Vec2 origin = view.WorldToScreen({});
    const float alpha = !panel ? 1 : panel->IsEnabled() ? Clamp01(panel->Alpha()) : 0;
    const StageGroup::Setting setting{view.PixelsPerUnit(), {origin.x, screenHeight - origin.y}, alpha, OrderOf(group)};
    if (std::exchange(group.setting, setting) != setting)
    {
        for (StagedWidget* staged : group.members)
            staged->needsPlacing = true;
        group.needsRebuild = true;
    }

    const Rect seen = view.world.Intersection((panel ? panel->WorldClip() : std::nullopt).value_or(view.world));
    const Rect pixels = seen.IsEmpty() ? Rect() : WorldToPixels(setting).Bounds(seen);
    const Rect clip{Rounded(pixels.min), Rounded(pixels.max)};
    if (std::exchange(group.clip, clip) != clip)
        group.needsRebuild = true;
}

void Project(StagedWidget& staged, const Affine& toPixels, Color tint)
{
    const std::vector<Mesh::Quad>& quads = staged.mesh.Quads();
    staged.vertices.resize(quads.size() * 4);
    Vertex* out = staged.vertices.data();
    Vec2 low{INFINITY, INFINITY}, high = -low;
    for (const Mesh::Quad& quad : quads)
    {
        const Affine shape = toPixels * quad.shape;
        const Color color = quad.color * tint;
        out[0] = {OnGrid(shape.origin), color, quad.uv.min};
        out[1] = {OnGrid(shape.origin + shape.xAxis), color, {quad.uv.max.x, quad.uv.min.y}};
        out[2] = {OnGrid(shape.origin + shape.xAxis + shape.yAxis), color, quad.uv.max};
        out[3] = {OnGrid(shape.origin + shape.yAxis), color, {quad.uv.min.x, quad.uv.max.y}};
        for (const Vertex* end = out + 4; out != end; ++out)
        {
            low = {std::min(low.x, out->place.x), std::min(low.y, out->place.y)};
            high = {std::max(high.x, out->place.x), std::max(high.y, out->place.y)};
        }
    }
    staged.bounds = {low, high};
}

// Joins the widgets of a group into few batches, each with one texture. The widgets must be added from back to front. A
// widget joins an existing batch of its texture, unless it would then be drawn below a widget that it must cover.
class Batcher
{
public:
    explicit Batcher(StageGroup& group) : m_Group(group)
    {
        group.batches.clear();
        group.pieces.clear();
    }

    // `seen` is the part of the widget's bounds that lies in the clip area.
    void Add(const StagedWidget& staged, const Rect& seen, bool isSoft)
    {
        const Rect& clip = m_Group.clip;
        const auto column = [&](float x)
        { return std::min(int((x - clip.min.x) / clip.Width() * COLUMNS), COLUMNS - 1); };
        const auto row = [&](float y) { return std::min(int((y - clip.min.y) / clip.Height() * ROWS), ROWS - 1); };
        const int left = column(seen.min.x), right = column(seen.max.x) + 1;
        const auto rows = std::span(m_Topmost).subspan(row(seen.min.y), row(seen.max.y) - row(seen.min.y) + 1);

        uint16_t batch = 0;
        for (const auto& cells : rows)
            for (int x = left; x < right; ++x)
                batch = std::max(batch, cells[x]);
        const Vertex* next = staged.vertices.data();
        for (const Mesh::Run& run : staged.mesh.Runs())
        {
            batch = BatchFor(run.texture, isSoft, batch);
            m_Group.pieces.push_back({batch, {std::exchange(next, next + run.quads * 4), run.quads * 4}});
            m_Group.batches[batch].vertices += run.quads * 4;
        }
        for (auto& cells : rows)
            std::fill(cells.begin() + left, cells.begin() + right, batch);
    }

    // Copies the vertices into the group, batch after batch.
    void Finish()
    {
        size_t count = 0;
        for (StageGroup::Batch& batch : m_Group.batches)
        {
            batch.end = count;
            count += batch.vertices;
        }
        m_Group.vertices.resize(count);
        for (const auto& [index, vertices] : m_Group.pieces)
        {
            size_t& end = m_Group.batches[index].end;
            std::ranges::copy(vertices, m_Group.vertices.data() + end);
            end += vertices.size();
        }
    }

private:
    static constexpr int COLUMNS = 96, ROWS = 54;

    uint16_t BatchFor(const std::shared_ptr<Texture>& texture, bool isSoft, uint16_t lowest)
    {
        std::vector<StageGroup::Batch>& batches = m_Group.batches;
        while (lowest < batches.size() && (batches[lowest].texture != texture || batches[lowest].isSoft != isSoft))
            ++lowest;
        if (lowest == batches.size())
            batches.push_back({texture, isSoft});
        return lowest;
    }

    StageGroup& m_Group;
    // The clip area is divided into cells. This is the last batch that draws in each cell.
    std::array<std::array<uint16_t, COLUMNS>, ROWS> m_Topmost{};
};

bool ShowsAClosedTexture(const StageGroup& group)
{
    return std::ranges::any_of(group.batches,
                               [](const auto& batch) { return batch.texture && batch.texture->IsClosed(); });
}

bool Encloses(const Rect& outer, const Rect& inner)
{
    return outer.Contains(inner.min) && outer.Contains(inner.max);
}

bool HidesAllBelow(const StageGroup& group)
{
    // Needed because the view's edges may lie between two pixels.
    constexpr Vec2 SLACK{0.5f, 0.5f};
    const Rect view = WorldToPixels(group.setting).Bounds(Camera::ViewOf(group.layer).world);
    const Rect covered{group.opaque.min - SLACK, group.opaque.max + SLACK};
    return !group.opaque.IsEmpty() && Encloses(covered, view);
}

void MarkChanged(StageGroup& group)
{
    for (StagedWidget* staged : group.members)
        staged->needsFill = staged->needsPlacing = true;
    group.needsRebuild = true;
}
} // namespace

Stage::Stage() : m_Newcomers(std::make_unique<StageGroup>()) {}

Stage::~Stage() = default;

Stage& Stage::Current()
{
    return App().Single<Stage>();
}

void Stage::Enter(StagedWidget& staged)
{
    Leave(staged);
    Join(*m_Newcomers, staged);
}

void Stage::Leave(StagedWidget& staged)
{
    StageGroup* group = std::exchange(staged.group, nullptr);
    if (!group)
        return;
    if (const Rect painted = std::exchange(staged.painted, {}); !painted.IsEmpty())
        group->vacated = group->vacated.IsEmpty() ? painted : group->vacated.Union(painted);
    group->members.back()->indexInGroup = staged.indexInGroup;
    group->members[staged.indexInGroup] = group->members.back();
    group->members.pop_back();
    group->needsSorting = group->needsRebuild = true;
}

void Stage::MarkMoved(StagedWidget& staged)
{
    staged.needsPlacing = staged.group->needsRebuild = true;
}

void Stage::MarkAllChanged()
{
    MarkChanged(*m_Newcomers);
    for (const auto& group : m_Groups)
        MarkChanged(*group);
}

void Stage::Prepare(DrawTarget& target)
{
    const std::shared_ptr<Atlas> atlas = Atlas::Find(Atlas::INTERFACE);
    std::vector<std::shared_ptr<Texture>>& pages = Current().m_InterfacePages;
    pages.clear();
    for (size_t index = 0; atlas && index < atlas->PageCount(); ++index)
        target.IsReady(pages.emplace_back(atlas->Page(index)));
    for (const std::shared_ptr<Texture>& page : pages)
        target.Draw(page, {});
}

bool Stage::Refresh()
{
    const int64_t frame = App().Time().Frame();
    const bool isNewFrame = frame != m_RefreshedIn;
    if (isNewFrame)
        m_IsFilming = std::exchange(m_RefreshedIn, frame) == frame - 1 && frame > 0;

    const Rect screen = Camera::ScreenRect();
    if (std::exchange(m_Screen, screen) != screen)
        m_Differing = {screen};
    GroupNewcomers();
    if (!std::ranges::is_sorted(m_Groups, IsDrawnBefore))
        std::ranges::sort(m_Groups, IsDrawnBefore);

    const bool hasBars = Camera::BarredRect() != screen;
    bool isCovered = false;
    for (size_t index = m_Groups.size(); index-- > 0;)
    {
        StageGroup& group = *m_Groups[index];
        // The background is also drawn in the bars beside the view, which no other layer covers.
        group.isCovered = isCovered && !(hasBars && group.layer == Layer::Background);
        if (group.isCovered)
            continue;
        FollowPanelAndCamera(group, screen.Height());
        if (ShowsAClosedTexture(group))
            MarkChanged(group);
        if (group.needsRebuild || (group.isUnsettled && isNewFrame))
            Rebuild(group);
        isCovered = isCovered || HidesAllBelow(group);
    }
    std::erase_if(m_Groups, [](const auto& group) { return group->members.empty(); });
    return !m_Differing.empty();
}

void Stage::GroupNewcomers()
{
    for (StagedWidget* staged : std::exchange(m_Newcomers->members, {}))
    {
        const Ref<Panel> panel = staged->widget->GetPanel();
        const Layer layer = staged->widget->Node().DrawnLayer();
        auto found = std::ranges::find_if(m_Groups, [&](auto& g)
                                          { return g->layer == layer && g->panel == panel && !g->members.empty(); });
        if (found == m_Groups.end())
            found = m_Groups.emplace(found, new StageGroup{panel, layer});
        Join(**found, *staged);
    }
}

void Stage::Rebuild(StageGroup& group)
{
    if (std::exchange(group.needsSorting, false))
    {
        std::ranges::sort(group.members, {},
                          [](StagedWidget* staged)
                          { return std::pair(staged->widget->m_Depth, staged->widget->m_Serial); });
        for (size_t i = 0; i < group.members.size(); ++i)
            group.members[i]->indexInGroup = i;
    }

    MarkDiffering(std::exchange(group.vacated, {}));
    group.needsRebuild = group.isUnsettled = false;
    group.opaque = {};
    Batcher batcher(group);
    for (StagedWidget* staged : group.members)
    {
        const bool isChanged = std::exchange(staged->needsPlacing, false);
        if (isChanged)
            Place(*staged);
        const Rect seen = staged->vertices.empty() ? Rect() : staged->bounds.Intersection(group.clip);
        const float blur = staged->widget->m_IsSoft ? DrawTarget::SOFT_BLUR : 0;
        const Rect painted = seen.IsEmpty() ? Rect() : Rect{seen.min - Vec2{blur, blur}, seen.max + Vec2{blur, blur}};
        if (isChanged || painted != staged->painted)
        {
            MarkDiffering(std::exchange(staged->painted, painted));
            MarkDiffering(painted);
        }
        if (seen.IsEmpty())
            continue;
        batcher.Add(*staged, seen, staged->widget->m_IsSoft);
        if (staged->widget->m_IsOpaque && staged->vertices.front().color.a == 255)
            group.opaque = seen;
    }
    batcher.Finish();
}

void Stage::MarkDiffering(Rect pixels)
{
    // A limit, since `DrawChanges` goes through all quads once for each rectangle in `m_Differing`.
    constexpr size_t MOST_PARTS = 16;
    if (pixels.IsEmpty() || (!m_Differing.empty() && Encloses(m_Differing.back(), pixels)))
        return;
    pixels = {{std::floor(pixels.min.x), std::floor(pixels.min.y)}, {std::ceil(pixels.max.x), std::ceil(pixels.max.y)}};
    const bool isFull = m_Differing.size() == MOST_PARTS;
    std::erase_if(m_Differing,
                  [&](const Rect& part)
                  {
                      const bool joins = isFull || !part.Intersection(pixels).IsEmpty();
                      pixels = joins ? pixels.Union(part) : pixels;
                      return joins;
                  });
    m_Differing.push_back(pixels.Intersection(m_Screen));
}

void Stage::Place(StagedWidget& staged)
{
    Widget& widget = *staged.widget;
    const StageGroup::Setting& setting = staged.group->setting;
    Affine toPixels = WorldToPixels(setting) * widget.Node().World();
    Color tint = widget.m_Shade;
    tint.a = uint8_t(tint.a * setting.alpha * widget.Node().WorldAlpha() + 0.5f);
    if (tint.a == 0 || !toPixels.Inverse())
        return staged.vertices.clear();

    float density = 0;
    if (widget.FollowsPixels())
    {
        density = DensityToFillFor(staged, std::max(toPixels.xAxis.Length(), toPixels.yAxis.Length()));
        toPixels.origin = Rounded(toPixels.origin);
    }
    if (std::exchange(staged.needsFill, false) || density != staged.filledDensity)
    {
        staged.filledDensity = density;
        staged.mesh.Clear();
        if (widget.HasContent())
            widget.Fill(staged.mesh, density);
    }
    Project(staged, toPixels, Premultiplied(tint));
}

// Returns the pixels per unit for which a label's glyphs are rendered. While the label grows or shrinks, this stays the
// same, since rendering new glyphs in every frame would be slow.
float Stage::DensityToFillFor(StagedWidget& staged, float density)
{
    // Smaller differences are rounding errors that occur when an object is rotated.
    if (std::abs(density - staged.shownDensity) > density * 1e-4f)
    {
        staged.shownDensity = density;
        staged.shownSince = m_RefreshedIn;
    }
    if (!m_IsFilming || staged.shownSince != m_RefreshedIn)
        return staged.shownDensity;
    const float meanwhile = staged.filledDensity > 0 ? staged.filledDensity : staged.group->setting.pixelsPerUnit;
    if (meanwhile != staged.shownDensity)
        staged.needsPlacing = staged.group->isUnsettled = true;
    return meanwhile;
}

void Stage::Draw(DrawTarget& target)
{
    Refresh();
    m_LacksATexture = false;
    target.Begin(int(m_Screen.Width()), int(m_Screen.Height()), BARS);
    DrawWithin(target, m_Screen);
    EndPicture(target);
}

void Stage::DrawChanges(DrawTarget& target)
{
    if (!Refresh())
        return;
    if (!target.KeepsItsPicture() || m_Differing.back() == m_Screen)
        return Draw(target);
    for (const Rect& part : m_Differing)
    {
        const Vertex ground[] = {
            {part.min, BARS}, {{part.max.x, part.min.y}, BARS}, {part.max, BARS}, {{part.min.x, part.max.y}, BARS}};
        target.SetClip(part);
        target.Draw(nullptr, ground);
        DrawWithin(target, part);
    }
    EndPicture(target);
}

void Stage::DrawWithin(DrawTarget& target, const Rect& pixels)
{
    for (const auto& group : m_Groups)
    {
        const Rect clip = group->clip.Intersection(pixels);
        if (group->isCovered || group->batches.empty() || clip.IsEmpty())
            continue;
        target.SetClip(clip);
        const Vertex* next = group->vertices.data();
        for (const StageGroup::Batch& batch : group->batches)
        {
            const std::span quads(std::exchange(next, next + batch.vertices), batch.vertices);
            if (batch.texture && !target.IsReady(batch.texture))
                m_LacksATexture = true;
            else if (batch.isSoft)
                target.DrawSoft(batch.texture, quads);
            else
                target.Draw(batch.texture, quads);
        }
    }
}

void Stage::EndPicture(DrawTarget& target)
{
    m_Differing.assign(m_LacksATexture ? 1 : 0, m_Screen);
    target.End();
}
