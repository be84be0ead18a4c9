/*
 * Fills and animates the panel that describes one formula, of a creature or of a dish. SetData
 * stores the ID, lets the subclass fill itself in _initUI and then plays the show; the order
 * matters, because the show passes over the parts that _initUI has switched off. The same ID is
 * the key to the formula table and to the unit or item table. For a formula not yet discovered,
 * the emblem is concealed, the entries go off and a fixed text takes the place of the description.
 */
#include "ui/meta/sketchbook/formula_details.h"

#include "battle/skills/skill_enums.h"
#include "core/debug/debug.h"
#include "core/shared/protocol_enums.h"
#include "core/shared/shared_rules.h"
#include "core/tables/cell_values.h"
#include "core/tables/game_data.h"
#include "platform/ground/description/class_registration.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/sprite_manager.h"
#include "ui/meta/items/item_rows.h"

using namespace platform;
using LC_Helper::INVALID_STRING;

PLATFORM_CLASS(UI_Com_SketchBook_UnitSkillEntry)
PLATFORM_CLASS(UI_Com_SketchBook_MagicCircleSlot)
PLATFORM_CLASS(UI_Com_SketchBook_ItemFuncEntry)
PLATFORM_CLASS(UI_Com_SketchBook_CompositeSlot)
PLATFORM_CLASS(UI_Com_SketchBook_FormulaDetail)
PLATFORM_CLASS(UI_Com_SketchBook_FormulaDetail_Unit)
PLATFORM_CLASS(UI_Com_SketchBook_FormulaDetail_Item)

namespace {

constexpr UI_CellPop DESC_POP{PopKind::Upright, 0.5f, UI_SFXHelper::SET_UI_PAGE_SHOW_1};
constexpr UI_CellPop ENTRY_POP{PopKind::Upright, 0.3f, UI_SFXHelper::SET_UI_NOTE_SHOW_1};
constexpr UI_CellPop SECTION_POP{PopKind::Upright, 0.3f};
constexpr float ENTRIES_POP_AT = 0.3f, ENTRY_STEP = 0.2f, SECTION_STEP = 0.1f, SLIDE_SECONDS = 0.5f;
constexpr Vec2 CIRCLE_REST{247.8f, -51.5f}, TRIANGLE_REST{0, 0};
constexpr float CIRCLE_COMES_FROM = 1100, TRIANGLE_COMES_FROM = 1000;
constexpr bool RAISES = true;

SpriteRef Load(std::string_view kAtlas, std::string_view kSprite) {
  return UI_SpriteManager::Instance()->LoadAtlasSprite(kAtlas, kSprite);
}

// No sprite means no picture, so callers pass nullptr for a value that is absent. The test has to
// stay before the move, after which kSprite can't be relied on.
void ShowOrHide(Picture& kImage, SpriteRef kSprite) {
  UI_Helper::SetActive(kImage, kSprite != nullptr);
  kImage.sprite = std::move(kSprite);
}

// Takes any row with an _iID and an _iRaceType. Show runs in both cases; for an undiscovered row
// the placeholder, race colour and question marks come after it, so that they have the last word.
// The result tells the caller whether to go on to the details.
template<class Row> bool Sketch(UI_Emblem& kEmblem, const Row& kRow, SpriteRef kPlaceholder) {
  kEmblem.Show(kRow);
  if (Player().m_kAsset_Formula.IsDiscoverFormula(kRow._iID)) return true;
  kEmblem.Conceal(std::move(kPlaceholder));
  kEmblem.m_kImage_RaceBack->color = UT_ColorPlatte::Instance()->GetRaceColor(kRow._iRaceType);
  kEmblem.m_kText_Rank->text = "???";
  return false;
}

template<class Entry> void SwitchOff(const std::vector<Ref<Entry>>& kEntries) {
  for (const auto& kEntry : kEntries) UI_Helper::SetActive(kEntry, false);
}

// Those that are on, one after the other. Gives the time of what follows them.
template<class Entry> float PopEntries(const std::vector<Ref<Entry>>& kEntries, float fAt) {
  for (const auto& kEntry : kEntries) {
    // An entry that is off takes no time. With three entries on and a start at 0.3, they pop at
    // 0.3, 0.5 and 0.7, and 0.9 is returned.
    if (!kEntry->object().on()) continue;
    ENTRY_POP.Show(kEntry, fAt);
    fAt += ENTRY_STEP;
  }
  return fAt;
}

void SlideIn(WidgetRect& kFigure, float fFromX, Vec2 kRest, float fDelay) {
  // Comes before the test, so that a slide left over from the last formula ends even if the figure
  // is now off.
  killMotions(kFigure);
  if (!kFigure.object().on()) return;
  // Put aside at once and at its resting height, so that it is not seen in place during the delay;
  // only x moves, for the circle from 1100 to 247.8.
  kFigure.place = {fFromX, kRest.y, 0};
  MotionRef kSlide = placeAxisTo(kFigure, Axis::X, kRest.x, SLIDE_SECONDS);
  kSlide.delay(fDelay).ease(Ease::OutElastic, 0.5f, -0.5f).whenStarted([] { PlayEffectSound("UE_Research_Show"); });
}

std::vector<std::string_view> SkillsOf(const CF_UnitConfig::DataEntry& kUnit) {
  std::vector<std::string_view> kSkills = {kUnit._kManulSkillConfig_1, kUnit._kAutoSkillConfig_1,
                                           kUnit._kAutoSkillConfig_2, kUnit._kAutoSkillConfig_3};
  // An unused skill column holds the marker. A unit with the manual skill and one automatic skill
  // thus gives two entries, the manual one first.
  std::erase(kSkills, INVALID_STRING);
  return kSkills;
}

// The first creature of a line is not researched, and has none.
std::vector<int> PathOf(const CF_FormulaConfig::DataEntry& kFormula) {
  if (kFormula._kSephirotPath == INVALID_STRING) return {};
  return UT_Helper::ParseIntList(kFormula._kSephirotPath);
}

}  // namespace

bool SketchEmblem(UI_Emblem& kEmblem, const CF_UnitConfig::DataEntry& kUnit) {
  return Sketch(kEmblem, kUnit, Load("CharIcon", "char_Unknow"));
}

bool SketchEmblem(UI_Emblem& kEmblem, const CF_ItemConfig::DataEntry& kItem) {
  return Sketch(kEmblem, kItem, UnknownItemIcon());
}

// ---- The small parts

void UI_Com_SketchBook_UnitSkillEntry::SetData(std::string_view kSkillConfig) {
  CellValues kSkill(kSkillConfig);
  const std::string kIcon = kSkill.Text("Icon");
  const auto eAttribute = enumValue<UnitAttributeType>(kSkill.Text("AttributeType"));
  const auto eElement = kSkill.Enum<LC_SkillHelper::SkillDamageElementType>("ElementType");
  // 0 and 1 count as one target, 2 and above as several. The name is chosen even if the key is
  // absent, but the Has test below then hides the picture, so a gap does not pass for a single
  // target.
  const char* kTarget = kSkill.Int("TargetType") < 2 ? "SkillTip_SingleTarget" : "SkillTip_MultiTarget";
  const bool bHasElement = eElement != LC_SkillHelper::DET_NONE;

  ShowOrHide(*m_kImage_SkillIcon, kIcon.empty() ? nullptr : Load("SkillIcon", kIcon));
  ShowOrHide(*m_kImage_DamageType, eAttribute ? UI_Helper::GetUnitAttributeIcon(*eAttribute) : nullptr);
  ShowOrHide(*m_kImage_ElementType, bHasElement ? Load("MiscIcon", UI_Helper::GetElementIconPath(eElement)) : nullptr);
  ShowOrHide(*m_kImage_TargetType, kSkill.Has("TargetType") ? Load("MiscIcon", kTarget) : nullptr);
  UI_Helper::SetActive(m_kImage_AntiAir, kSkill.Int("AntiAir") > 0);
  m_kText_CD->text = kSkill.Text("CD");
  // Checked last, so a faulty config is logged with its full text while the entry still shows what
  // could be read.
  if (!kSkill.Complete() || !eAttribute) GS_Debug::LogError("Skill Config Error ", kSkillConfig);
}

void UI_Com_SketchBook_MagicCircleSlot::SetData(int iCasType) {
  // 0 or less makes an empty slot. Colour, icon and effect are each set in both cases, so that a
  // slot used again keeps nothing of the last formula.
  const bool bHasMetal = iCasType > 0;
  m_kImage_BackGround->color = bHasMetal ? UT_ColorPlatte::Instance()->GetCashColor(iCasType) : Color{};
  ShowOrHide(*m_kImage_Icon, bHasMetal ? UI_Helper::GetCashIcon(iCasType) : nullptr);
  if (bHasMetal) m_kNativeGfx_Active->play();
  else m_kNativeGfx_Active->stop();
}

void UI_Com_SketchBook_ItemFuncEntry::SetData(std::string_view kPropertyName, bool bPositiveFunc) {
  UI_Helper::SetActive(m_kImage_Add, bPositiveFunc);
  UI_Helper::SetActive(m_kImage_Reduce, !bPositiveFunc);
  m_kImage_AttributeIcon->sprite = UI_Helper::GetUnitPropertyIcon(kPropertyName);
}

void UI_Com_SketchBook_CompositeSlot::SetData(const ContentVector& kContent) {
  m_kImage_Icon->sprite = UI_Helper::GetVecTypeIcon(kContent);
  m_kText_Count->text = std::to_string(CountOf(kContent));
  m_kNativeGfx_Active->play();
}

// ---- Both panels

void UI_Com_SketchBook_FormulaDetail::SetData(int iFormulaTypeID) {
  m_iFormulaTypeID = iFormulaTypeID;
  _initUI();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

float UI_Com_SketchBook_FormulaDetail::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  DESC_POP.Show(m_kNode_Desc, fDelay);
  // The entries start 0.3 s after the description, without waiting for its pop to end.
  _playEntries(fDelay + ENTRIES_POP_AT);
  return 0;
}

void UI_Com_SketchBook_FormulaDetail::_describe(std::string_view kName, std::string_view kDescript) {
  m_kText_Name->text = kName;
  m_kText_Descript->text = kDescript;
  // Clears the mark that an undiscovered formula may have left. This is why _describeUndiscovered
  // switches it on only after calling here.
  UI_Helper::SetActive(m_kNode_Undiscovered, false);
}

void UI_Com_SketchBook_FormulaDetail::_describeUndiscovered(std::string_view kDescript) {
  _describe("? ? ?", kDescript);
  UI_Helper::SetActive(m_kNode_Undiscovered, true);
}

// ---- A creature

void UI_Com_SketchBook_FormulaDetail_Unit::_initUI() {
  // All three rows are looked up before anything is changed, so if one is missing the panel keeps
  // what it showed. The circle is an item of its own, and its race picks the loop that plays at
  // the end.
  const auto* kUnit = Tables().m_kCSVUnitConfig.NeedEntry(m_iFormulaTypeID, "Can't find unit config ");
  if (!kUnit) return;
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iFormulaTypeID, "Can't find formula config ");
  if (!kFormula) return;
  const auto* kCircle =
    Tables().m_kCSVItemConfig.NeedEntry(kFormula->_iMagicCircleItemTypeID, "Can't find item config ");
  if (!kCircle) return;

  // Has to come before the early return below, or an undiscovered creature would keep the loop of
  // the one shown before it.
  m_kElementLoops->Stop();
  const bool bDiscovered = SketchEmblem(*m_kEmblem, *kUnit);
  // This also takes the circle out of the show, since SlideIn leaves a figure alone that is off.
  UI_Helper::SetActive(m_kNode_MagicCircle, bDiscovered);
  if (!bDiscovered) {
    SwitchOff(m_kComs_UnitSkillEntry);
    return _describeUndiscovered("This Creature is not discovered");
  }
  _describe(kUnit->_kAliasName, kUnit->_kDescript);
  FillCells(m_kComs_UnitSkillEntry, SkillsOf(*kUnit),
            [](auto& kEntry, std::string_view kSkill) { kEntry.SetData(kSkill); });
  FillCells(m_kComs_MagicCircleSlots, PathOf(*kFormula), [](auto& kSlot, int iMetal) { kSlot.SetData(iMetal); });
  m_kElementLoops->Play(kCircle->_iRaceType);
}

void UI_Com_SketchBook_FormulaDetail_Unit::_playEntries(float fDelay) {
  // PopEntries runs first, as an argument, and its result is the circle's delay: from 0.3 with
  // four skills, the circle starts at 1.1.
  SlideIn(*m_kNode_MagicCircle, CIRCLE_COMES_FROM, CIRCLE_REST, PopEntries(m_kComs_UnitSkillEntry, fDelay));
}

// ---- A dish

void UI_Com_SketchBook_FormulaDetail_Item::_initUI() {
  const auto* kItem = Tables().m_kCSVItemConfig.NeedEntry(m_iFormulaTypeID, "Can't find item config ");
  if (!kItem) return;
  const auto* kFormula = Tables().m_kCSVFormulaConfig.NeedEntry(m_iFormulaTypeID, "Can't find formula config ");
  if (!kFormula) return;

  // The triangle, the notice and the entries all go off here, so that nothing of the last dish
  // gives away or contradicts this one.
  if (!SketchEmblem(*m_kEmblem, *kItem)) {
    UI_Helper::SetActive(m_kNode_ItemComposiste_CompositeTriangle, false);
    UI_Helper::SetActive(m_kNode_ItemComposite_CantComposite, false);
    SwitchOff(m_kComs_ItemFuncEntry);
    return _describeUndiscovered("This Item is not discovered");
  }
  _describe(kItem->_kName, kItem->_kDescript);
  if (!_showProperties(kItem->_kItemFood_PositiveEffect)) return GS_Debug::LogError("ItemFood Effect Config Error");
  m_kImage_MagicCircle->sprite = UI_Helper::GetMagicCirlceIcon(kItem->_iRaceType);
  _showComposition(kFormula->_kCompositeCost);
}

bool UI_Com_SketchBook_FormulaDetail_Item::_showProperties(std::string_view kEffect) {
  const CellValues kValues(kEffect);
  std::vector<std::string_view> kNames;
  for (const auto& [kName, kAmounts] : kValues.Pairs()) kNames.push_back(kName);
  // No names is right for the marker, a dish without effects; for any other text it is a config
  // error, and the caller stops before the composition.
  if (kNames.empty() && kEffect != INVALID_STRING) return false;
  // Only the names are shown, not the amounts. The text comes from the column of positive effects,
  // so each entry gets the mark for a rise.
  FillCells(m_kComs_ItemFuncEntry, kNames, [](auto& kEntry, std::string_view kName) { kEntry.SetData(kName, RAISES); });
  return true;
}

void UI_Com_SketchBook_FormulaDetail_Item::_showComposition(std::string_view kCost) {
  // A dish without a cost shows the notice instead of the triangle. One of the two is on and the
  // other off, which _playEntries relies on to time what follows.
  const bool bCanBeComposed = kCost != INVALID_STRING;
  UI_Helper::SetActive(m_kNode_ItemComposiste_CompositeTriangle, bCanBeComposed);
  UI_Helper::SetActive(m_kNode_ItemComposite_CantComposite, !bCanBeComposed);
  if (!bCanBeComposed) return;
  const ContentList kParts = UT_Helper::ParseVector4IntList(kCost);
  // The slots are a fixed set that has to be filled exactly: with three slots, a cost of two parts
  // is logged and no slot is changed.
  if (kParts.size() != m_kComs_CompositeSlots.size()) return GS_Debug::LogError("UI Logic Error");
  FillCells(m_kComs_CompositeSlots, kParts, [](auto& kSlot, const ContentVector& kPart) { kSlot.SetData(kPart); });
}

void UI_Com_SketchBook_FormulaDetail_Item::_playEntries(float fDelay) {
  float fAt = PopEntries(m_kComs_ItemFuncEntry, fDelay);
  // With two entries from 0.3, the first section pops at 0.7 if it is on. A dish that can be
  // composed has no notice, so its triangle then slides in at 0.8; otherwise the notice pops at
  // 0.8 and SlideIn finds the triangle off.
  for (SceneObject* kSection : {m_kNode_ItemComposite.get(), m_kNode_ItemComposite_CantComposite.get()}) {
    if (!kSection->on()) continue;
    SECTION_POP.Show(kSection, fAt);
    fAt += SECTION_STEP;
  }
  SlideIn(*m_kNode_ItemComposiste_CompositeTriangle, TRIANGLE_COMES_FROM, TRIANGLE_REST, fAt);
}
