#pragma once

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Common/View.h"

class Sprite;
struct HeroSkillData;

namespace HeroViews
{
using Hero = Ptr<TerritoryHeroData>;

// The result is safe to print in a label. It is escaped because one hero has the player's own name, which may contain
// marks such as [b].
std::string NameOfHero(const Ptr<HeroUnitData>& hero);
// The odds that a patrol finds a Yellow Turban camp, with a title: "Yellow Turban Odds  7.5%".
std::string OddsText(float probability);

// ---- Showing heroes, their values and their skills
// The templates are in Prefabs/Popup/Heroes/.

// Fills a HeroRowUI: the hero's portrait and name, and the icon of the hero's arm section, such as infantry.
void ShowHeroRow(View row, const Ptr<HeroUnitData>& hero);
// Fills a StatsUI: the hero's values. With `isColored`, high values have a colour.
void ShowStats(View stats, const HeroStats& values, int64_t countMax, bool isColored = false);
// Fills a StateUI: an icon and a text for what the hero is doing.
void ShowState(View state, const std::string& icon, const std::string& text, bool isStandby = true);
// Fills a CorpsFiguresUI: the attack and armour of the hero and the hero's units together, the number of these units,
// and the hero's hit points.
void ShowCorpsFigures(View figures, const TerritoryHeroData& hero, int64_t countMax, int64_t hitPointsMax);
// Fills a bar (template Kit/Bar) to `count` of `whole`, and writes both numbers on it, such as "12/30". Numbers above
// `countMax` are shortened, such as "1,234K".
void ShowShare(View bar, int64_t count, int64_t whole, int64_t countMax);
// Shows lights around the portrait of a new hero: `glow` from grade 5 on, and eight turning lights from grade 7 on.
// These become children of `parent`, and have the size `scale`.
void ShowShines(int grade, View glow, const Ref<SceneObject>& parent, float scale = 1);
void ShowSkillIcon(Sprite& icon, const HeroSkillData& skill);
// Returns the skills that an owned hero has learned, sorted by slot.
HeroUnitData::BasicSkills InSlots(const TerritoryHeroData::LearnedSkills& learned);
// Fills `list` with a row for each skill, and returns the number of rows. Skills that the code tables don't have are
// left out. The template of `list` must contain a hidden SkillRowUI.
size_t ShowSkillRows(View list, const HeroUnitData::BasicSkills& skills, bool tellsType = false);

// ---- Checking and sorting heroes

// Whether the hero is no longer in the current holding, for example because the player has dismissed the hero. A popup
// that was opened before may still refer to this hero.
bool HasLeft(const Hero& hero);
// Whether the hero is in a corps, works in a building, is on patrol or is in training.
bool HasDuty(const TerritoryData& holding, const TerritoryHeroData& hero);
// Sorts the heroes: first those without a building or a corps, then by grade from high to low, then by the order that
// the player has chosen.
void SortCandidates(TerritoryData::HeroList& heroes, const TerritoryData& holding);
// Lets the player choose the order for most lists of heroes. With `offersHoldings`, the player also chooses whether the
// list contains the heroes of all holdings.
void ChooseHeroOrder(Handler<> onChosen, bool offersHoldings = false);

// ---- Popups about a chosen hero

void TellHeroIsBusy();
// If the hero is in the current holding, opens the hero's card. Otherwise asks whether to go to the hero's holding.
void ShowCardOrOfferVisit(const Hero& hero, Handler<> visit);
void ShowUnitsOf(const Hero& hero, bool isViewOnly = false);
void ShowMarchOf(const Hero& hero);

// ---- Returning a hero's units to the unit pool

// Sends all units of this hero back to the unit pool. If the server refuses, an alert is shown, and `onRefused` is
// called after the player has closed it.
void Disarm(const Hero& hero, Handler<> onDone, Handler<> onRefused = {});
} // namespace HeroViews
