/*
 * Checks the identifier types: a 64-bit number, a record that is compared by such a number, and a
 * 128-bit identifier with text, byte and field forms. Equality with a boxed value is tested apart
 * from conversion, because the two accept different contents. Round trips through text and bytes
 * have to give back the same identifier.
 */
#include <gtest/gtest.h>

#include "foundation/global_id.h"
#include "foundation/global_id_record.h"
#include "foundation/uguid.h"

namespace foundation {
namespace {

TEST(GlobalId, IsANumberWithItsOwnHashAndText) {
  const int64_t high = int64_t{1} << 32;
  EXPECT_EQ(GlobalId::Empty, GlobalId(0));
  // The hash is the low half xor the high half: 0 ^ 1 = 1 here, and 1 ^ 1 = 0 on the next line.
  EXPECT_EQ(GlobalId(high).GetHashCode(), 1);
  EXPECT_EQ(GlobalId(high + 1).GetHashCode(), 0);
  const GlobalId negative = -5;
  EXPECT_EQ(static_cast<int64_t>(negative), -5);
  EXPECT_EQ(engine::Format("{0}", negative), "-5");
  EXPECT_EQ(GlobalId::Comparer().Compare(negative, 3), -1);
  EXPECT_TRUE(GlobalId(7) == 7);
}

TEST(GlobalId, EqualsOnlyAnIdentifierInABox) {
  EXPECT_TRUE(GlobalId(7).Equals(std::any(GlobalId(7))));
  EXPECT_FALSE(GlobalId(7).Equals(std::any(int64_t{7})));
  EXPECT_FALSE(GlobalId(7).Equals(std::any()));
}

TEST(GlobalIdRecord, IsItsIdentifier) {
  const GlobalIdRecord record{5, "shop", "axe"};
  // Scope and key take no part in equality; the number alone decides.
  EXPECT_EQ(record, (GlobalIdRecord{5, "yard", ""}));
  EXPECT_FALSE(record.Equals(std::any(GlobalId(5))));
  EXPECT_EQ(record.ToString(), "id: 5, scope: shop, key: axe");
}

TEST(UGuid, BytesTextAndFieldsAgree) {
  const UGuid guid(0x00112233, 0x4455, 0x6677, 0x88, 0x99, 0xaa, 0xbb, 0xcc, 0xdd, 0xee, 0xff);
  EXPECT_EQ(guid.ToString(), "00112233-4455-6677-8899-aabbccddeeff");
  EXPECT_EQ(guid.ToString("N"), "00112233445566778899aabbccddeeff");
  // The first field is stored with its lowest byte first, so 0x33 leads.
  EXPECT_EQ(guid.ToByteArray()[0], 0x33);
  EXPECT_EQ(UGuid(guid.ToByteArray()), guid);
  for (const char* format : {"D", "N", "B", "P"}) {
    EXPECT_EQ(UGuid::Parse(guid.ToString(format)), guid) << format;
  }
  EXPECT_EQ(UGuid::Parse("FFEEDDCC-BBAA-9988-7766-554433221100").ToString(),
            "ffeeddcc-bbaa-9988-7766-554433221100");
  // The hash xors the sixteen bytes as four little-endian words, which is why 0x4455 and 0x6677
  // appear as 0x66774455.
  EXPECT_EQ(guid.GetHashCode(),
            static_cast<int32_t>(0x00112233u ^ 0x66774455u ^ 0xbbaa9988u ^ 0xffeeddccu));
}

TEST(UGuid, RefusesWhatIsNoGuid) {
  // Besides the empty and short texts, these have a digit missing, a hyphen missing, a letter that
  // is no hex digit, and brackets that do not match.
  for (const char* text :
       {"", "x", "00112233-4455-6677-8899-aabbccddeef", "0011223344556677-8899-aabbccddeeff",
        "00112233-4455-6677-8899-aabbccddeefg", "{00112233-4455-6677-8899-aabbccddeeff)"}) {
    // Starting from a fresh value shows that a failed TryParse overwrites its output with Empty.
    UGuid guid = UGuid::NewGuid();
    EXPECT_FALSE(UGuid::TryParse(text, guid)) << text;
    EXPECT_EQ(guid, UGuid::Empty) << text;
    EXPECT_THROW(UGuid::Parse(text), std::invalid_argument) << text;
  }
}

TEST(UGuid, CoercesBoxes) {
  const UGuid guid = UGuid::NewGuid();
  // Position 14 follows eight digits, a hyphen, four digits and another hyphen; it holds the
  // version digit, 4 for random identifiers.
  EXPECT_EQ(guid.ToString()[14], '4');
  EXPECT_NE(guid, UGuid::NewGuid());
  for (const std::any& box :
       {std::any(guid), std::any(guid.ToByteArray()), std::any(guid.ToString())}) {
    UGuid result;
    EXPECT_TRUE(UGuid::Coerce(box, result));
    EXPECT_EQ(result, guid);
  }
  UGuid result = guid;
  EXPECT_FALSE(UGuid::Coerce({}, result));
  EXPECT_EQ(result, UGuid::Empty);
  EXPECT_TRUE(guid.Equals(std::any(guid.ToByteArray())));
  // Equals takes a boxed byte array but not a boxed text, although Coerce accepts both.
  EXPECT_FALSE(guid.Equals(std::any(guid.ToString())));
}

}  // namespace
}  // namespace foundation
