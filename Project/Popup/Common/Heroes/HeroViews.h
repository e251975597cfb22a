// What the screens that show heroes share.
#pragma once

#include "Project/Data/Hero/TerritoryHeroData.h"
#include "Project/Data/Territory/TerritoryData.h"
#include "Project/Popup/Common/View.h"

class Sprite;
struct HeroSkillData;

namespace HeroViews
{
using Hero = Ptr<TerritoryHeroData>;

// Safe to print: one hero bears the player's name.
std::string NameOfHero(const Ptr<HeroUnitData>& hero);

// ---- Pieces of templates, from Prefabs/Popup/Heroes/

// HeroRowUI: the portrait, the section's mark and the name.
void ShowHeroRow(View row, const Ptr<HeroUnitData>& hero);
// StatsUI
void ShowStats(View stats, const HeroStats& values, int64_t countMax, bool isColored = false);
// StateUI
void ShowState(View state, const std::string& icon, const std::string& text, bool isStandby = true);
// CorpsFiguresUI: the hero with his units.
void ShowCorpsFigures(View figures, const TerritoryHeroData& hero, int64_t countMax, int64_t hitPointsMax);
// A Kit/Bar that says "12/30".
void ShowShare(View bar, int64_t count, int64_t whole, int64_t countMax);
void ShowSkillIcon(Sprite& icon, const HeroSkillData& skill);
// What an owned hero has learned, by slot. The table tells only what he came with.
HeroUnitData::BasicSkills InSlots(const TerritoryHeroData::LearnedSkills& learned);
// Copies of a hidden SkillRowUI, in a stack. The answer is how many: a skill that the table lacks is left out.
size_t ShowSkillRows(View list, const HeroUnitData::BasicSkills& skills, bool tellsType = false);

// ---- Lists of candidates

// Dismissed, perhaps through his own card, or given away. What was made before may still name him.
bool HasLeft(const Hero& hero);
// In a corps, or at a post.
bool HasDuty(const TerritoryData& holding, const TerritoryHeroData& hero);
// Those in no building and no corps first, then by grade, then in the player's order.
void SortCandidates(TerritoryData::HeroList& heroes, const TerritoryData& holding);
// The player chooses the order of all lists of heroes, and perhaps which holdings the roster spans.
void ChooseHeroOrder(Handler<> onChosen, bool offersHoldings = false);

// ---- Ways on

void TellHeroIsBusy();
// The card of a hero who stands here; of any other, the question whether to go where he is.
void ShowCardOrOfferVisit(const Hero& hero, Handler<> visit);
void ShowUnitsOf(const Hero& hero, bool isViewOnly = false);
void ShowMarchOf(const Hero& hero);
// Sends all units of this hero back to the unit pool. `onRefused` is called once the player has closed the alert.
void Disarm(const Hero& hero, Handler<> onDone, Handler<> onRefused = {});
} // namespace HeroViews
