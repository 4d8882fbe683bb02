/*
 * Encrypts with a key file in a folder of the test, then changes the text, cuts it short or
 * damages the key, and checks that Decrypt answers with an absent text.
 */
#include "platform/files/StoreCipher.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "lumen/device/Files.h"
#include "lumen/device/TestFolders.h"
#include "lumen/device/TestLog.h"

namespace Veltro {
namespace {

class StoreCipherTest : public testing::Test {
 protected:
  const Lumen::TestFolders folders;
  // The folder "new" is for Encrypt to create.
  const std::filesystem::path keyFile = folders.Root() / "new/store.key";
  const StoreCipher cipher{keyFile};
};

TEST_F(StoreCipherTest, OnlyTheSameKeyAndTheSameTextGiveItBack) {
  for (const std::string& text : {std::string(), std::string("Zoë"), std::string(10'000, 'x')}) {
    const std::string encrypted = cipher.Encrypt(text);
    EXPECT_NE(encrypted, cipher.Encrypt(text));
    // A second object shares nothing but the file, so the key must have been saved.
    EXPECT_EQ(StoreCipher(keyFile).Decrypt(encrypted), text);
  }
  EXPECT_EQ(std::filesystem::status(keyFile).permissions(), std::filesystem::perms(0600));

  const std::string encrypted = cipher.Encrypt("token");
  const std::size_t start = encrypted.find(':') + 1;
  // "token" makes 12 + 5 + 16 = 33 bytes, thus 44 characters of Base64 without padding, so each
  // one changed here alters real data. The shortest cut leaves the bare prefix.
  for (std::size_t i = start; i < encrypted.size(); ++i) {
    std::string changed = encrypted;
    changed[i] = changed[i] == 'A' ? 'Q' : 'A';
    EXPECT_EQ(cipher.Decrypt(changed), Text()) << i;
    EXPECT_EQ(cipher.Decrypt(encrypted.substr(0, i)), Text()) << i;
  }
  EXPECT_EQ(cipher.Decrypt(R"({"plain":1})"), R"({"plain":1})");

  remove(keyFile);
  EXPECT_EQ(cipher.Decrypt(encrypted), Text());
  // This makes a new key, which must not open the old text either.
  cipher.Encrypt("other");
  EXPECT_EQ(cipher.Decrypt(encrypted), Text());
}

TEST_F(StoreCipherTest, AKeyThatIsNotWholeMakesRoomForANewOne) {
  const Lumen::TestLog warnings;
  for (const std::string& torn : {std::string(), std::string("short"), std::string(32, '\0')}) {
    const std::string encrypted = cipher.Encrypt("token");
    Lumen::Files::Write(keyFile, torn);
    EXPECT_EQ(cipher.Decrypt(encrypted), Text());
    EXPECT_THAT(warnings.back(), testing::HasSubstr(keyFile.native()));
    // The same name is used in each round, so a newer broken key has to replace the older one.
    EXPECT_EQ(Lumen::Files::Read(keyFile.native() + ".broken"), torn);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("other")), "other");
  }
}

}  // namespace
}  // namespace Veltro
