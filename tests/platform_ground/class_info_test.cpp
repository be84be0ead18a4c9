/*
 * Registers three small types and checks what their descriptions can do at run time: be found by
 * name or type, list their bases, make components and copy fields. Only described members are
 * copied. A reference to an object that has a copy of its own is led to that copy.
 */
#include "platform/ground/description/class_registration.h"

#include <gtest/gtest.h>

namespace {

using namespace platform;

struct Prize {
  int gold = 0;
  std::vector<std::string> names;
};
BOOST_DESCRIBE_STRUCT(Prize, (), (gold, names))

class Door : public Component {
public:
  float width = 3;
  int uncopied = 0;
  BOOST_DESCRIBE_CLASS(Door, (Component), (width), (), (m_prizes, m_other))
  std::vector<Prize>& prizes() { return m_prizes; }
  Ref<Door>& other() { return m_other; }

private:
  std::vector<Prize> m_prizes;
  Ref<Door> m_other;
};

class Gate : public Door {
public:
  std::string motto;
  BOOST_DESCRIBE_CLASS(Gate, (Door), (motto), (), ())
};

// Gate comes before its base Door, so the order of registration must not matter.
PLATFORM_CLASS(Prize)
PLATFORM_CLASS(Gate)
PLATFORM_CLASS(Door)

TEST(ClassInfo, isFoundByNameAndTypeWithItsBasesAndInheritedFields) {
  const ClassInfo* gate = findClassInfo("Gate");
  ASSERT_TRUE(gate);
  EXPECT_EQ(gate, &classOf<Gate>());
  ASSERT_EQ(gate->bases.size(), 2u);
  EXPECT_EQ(gate->bases[0]->name, "Door");
  EXPECT_EQ(gate->bases[1]->name, "Component");
  EXPECT_TRUE(gate->derivesFrom(classOf<Door>()));
  EXPECT_FALSE(classOf<Door>().derivesFrom(*gate));
  // Three come from Door, then follows Gate's own motto.
  ASSERT_EQ(gate->fields.size(), 4u);
  EXPECT_EQ(gate->fields[3].name, "motto");
  EXPECT_TRUE(dynamic_cast<Gate*>(gate->makeComponent().get()));
  EXPECT_FALSE(findClassInfo("Prize")->makeComponent);
  EXPECT_FALSE(findClassInfo("Nothing"));
}

TEST(ClassInfo, copiesDescribedFieldsAndLeadsReferencesIntoTheCopy) {
  Gate from, to, outside, inside, insideCopy;
  from.width = 7;
  from.uncopied = 1;
  from.motto = "speak, friend";
  from.prizes() = {{5, {"salt", "sulfur"}}, {6, {}}};
  from.other() = &outside;
  classOf<Gate>().copyFields(from, to);
  EXPECT_EQ(to.width, 7);
  EXPECT_EQ(to.uncopied, 0);
  EXPECT_EQ(to.motto, "speak, friend");
  ASSERT_EQ(to.prizes().size(), 2u);
  EXPECT_EQ(to.prizes()[0].names[1], "sulfur");
  EXPECT_EQ(to.other().get(), &outside);

  from.other() = &inside;
  // Marks inside as having a copy. Without such a mark, as with outside above, the reference keeps
  // its target.
  inside.life()->copy = &insideCopy;
  classOf<Gate>().copyFields(from, to);
  EXPECT_EQ(to.other().get(), &insideCopy);
}

}  // namespace
