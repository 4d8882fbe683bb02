/*
 * Encrypts and decrypts texts with AES-256 in GCM mode through OpenSSL. Encrypt takes the key from
 * its file, or makes and saves one, and packs a fresh nonce, the turned text and the tag behind a
 * prefix. Decrypt takes these apart again and gives the text out only if the tag fits. A text
 * without the prefix passes through Decrypt unchanged.
 */
#include "platform/files/StoreCipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>

#include "base/Base64.h"
#include "base/Exception.h"
#include "base/Format.h"
#include "lumen/device/Files.h"

namespace Veltro {
namespace {

// An encrypted text: this prefix, then Base64 of nonce, text and tag.
constexpr std::string_view Prefix = "aes256gcm:";
constexpr std::size_t KeySize = 32;
// The length that OpenSSL expects for GCM unless told otherwise, so none is set. Changing this or
// TagSize would make stored texts unreadable.
constexpr std::size_t NonceSize = 12;
constexpr std::size_t TagSize = 16;

unsigned char* Octets(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* Octets(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}

void Require(int answer) {
  if (answer <= 0) throw Exception("The cipher failed");
}

std::string Random(std::size_t size) {
  std::string bytes(size, '\0');
  Require(RAND_bytes(Octets(bytes), static_cast<int>(size)));
  return bytes;
}

// Good for one text. To encrypt: Turn, Finish, Tag. To decrypt: Turn, SetTag, Finish.
class Cipher {
 public:
  Cipher(std::string_view key, std::string_view nonce, bool encrypts) : context_(EVP_CIPHER_CTX_new()) {
    Require(EVP_CipherInit_ex(context_.get(), EVP_aes_256_gcm(), nullptr, Octets(key), Octets(nonce),
                              encrypts ? 1 : 0));
  }

  std::string Turn(std::string_view text) {
    // GCM gives out as many bytes as it takes in, so this buffer is large enough.
    std::string turned(text.size(), '\0');
    int size = 0;
    Require(
        EVP_CipherUpdate(context_.get(), Octets(turned), &size, Octets(text), static_cast<int>(text.size())));
    return turned;
  }
  // Whether the tag is right, where one was set.
  bool Finish() {
    // GCM has no bytes left to give at the end, but the call wants a place for them.
    unsigned char nothing[EVP_MAX_BLOCK_LENGTH];
    int size = 0;
    return EVP_CipherFinal_ex(context_.get(), nothing, &size) > 0;
  }

  std::string Tag() {
    std::string tag(TagSize, '\0');
    Require(EVP_CIPHER_CTX_ctrl(context_.get(), EVP_CTRL_GCM_GET_TAG, TagSize, tag.data()));
    return tag;
  }
  // Takes a copy because OpenSSL asks for a pointer that isn't const.
  void SetTag(std::string tag) {
    Require(EVP_CIPHER_CTX_ctrl(context_.get(), EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()));
  }

 private:
  struct Free {
    void operator()(EVP_CIPHER_CTX* context) const { EVP_CIPHER_CTX_free(context); }
  };
  const std::unique_ptr<EVP_CIPHER_CTX, Free> context_;
};

}  // namespace

// Absent means that there is no usable key: Encrypt then makes one, Decrypt gives up. An exception
// from reading goes on to the caller, so a key that is merely held back isn't replaced.
Text StoreCipher::Key() const {
  if (!exists(keyFile_)) return {};
  std::string key = Lumen::Files::Read(keyFile_);
  const bool isBlank = key == std::string(KeySize, '\0');  // as a power cut can leave it
  if (key.size() == KeySize && !isBlank) return key;
  Lumen::Files::MoveAside(keyFile_);  // what it has encrypted is lost, so a new one may take its place
  return {};
}

std::string StoreCipher::Encrypt(std::string_view text) const {
  Text key = Key();
  if (!key) {
    key = Random(KeySize);
    create_directories(keyFile_.parent_path());
    // Saved before anything is encrypted: if writing throws, no text gets out whose key is lost.
    Lumen::Files::Write(keyFile_, *key);
  }
  // A nonce must not repeat under the same key, or GCM loses its protection.
  const std::string nonce = Random(NonceSize);
  Cipher cipher(*key, nonce, true);
  const std::string turned = cipher.Turn(text);
  Require(cipher.Finish());
  return std::string(Prefix) + ToBase64(nonce + turned + cipher.Tag());
}

Text StoreCipher::Decrypt(std::string_view text) const {
  if (!text.starts_with(Prefix)) return std::string(text);
  const Text key = Key();
  const std::string bytes = FromBase64(text.substr(Prefix.size())).value_or("");
  // Text that is no Base64 has become empty and ends here too. At least 28 bytes are needed, or
  // the subtraction below would wrap around.
  if (!key || bytes.size() < NonceSize + TagSize) return {};
  const std::string_view all = bytes;
  // A text of 5 bytes gives 33 in all: the nonce at 0, the text at 12, the tag at 17.
  const std::size_t tag = all.size() - TagSize;
  Cipher cipher(*key, all.substr(0, NonceSize), false);
  std::string plain = cipher.Turn(all.substr(NonceSize, tag - NonceSize));
  cipher.SetTag(bytes.substr(tag));
  return cipher.Finish() ? Text(std::move(plain)) : Text();
}

}  // namespace Veltro
