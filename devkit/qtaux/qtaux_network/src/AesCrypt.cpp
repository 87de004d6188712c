/*
 * Encrypts and decrypts byte arrays with AES-256 in counter mode through OpenSSL. The constructor
 * creates one context and sets the cipher; each operation checks its input and then gives that
 * context a key and an IV. An encrypted message is the IV followed by the ciphertext, which is how
 * decrypt finds the IV again. Failures are logged and give false or an empty array. Since
 * operations change the shared context, one object must not be used by two threads at once.
 */
#include "AesCrypt.h"

#include "OpenSslUtil.h"

#include <QDebug>

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/rand.h>

#include <cstring>

namespace {

unsigned char* bytes(char* data) {
    return reinterpret_cast<unsigned char*>(data);
}

const unsigned char* bytes(const char* data) {
    return reinterpret_cast<const unsigned char*>(data);
}

void printError(const char* message) {
    // Peeking leaves the error in OpenSSL's queue. The reason can be null, for example when the
    // queue is empty, and must not reach %s.
    const unsigned long code = ERR_peek_last_error();
    const char* const reason = ERR_reason_error_string(code);
    qCritical("%s: %s (0x%08lx)", message, reason ? reason : "", code);
}

// Passes an OpenSSL result on and logs a failure.
bool succeeded(int result, const char* failureMessage) {
    // Only 1 means success. OpenSSL can also report failure with a negative number, which a plain
    // truth test would accept.
    if (result == 1)
        return true;
    printError(failureMessage);
    return false;
}

// Empty when OpenSSL has none.
QByteArray randomBytes(qsizetype size, const char* failureMessage) {
    // The bytes need no initial value, as they are either all overwritten or thrown away.
    QByteArray result(size, Qt::Uninitialized);
    return succeeded(RAND_bytes(bytes(result.data()), int(size)), failureMessage) ? result : QByteArray();
}

} // namespace

void AesCrypt::ContextDeleter::operator()(evp_cipher_ctx_st* context) const {
    EVP_CIPHER_CTX_free(context);
}

AesCrypt::AesCrypt() {
    // OpenSSL takes its algorithms from providers, so this comes before the cipher is set.
    OpenSslUtil::loadDefaultProvider();
    m_ctx.reset(EVP_CIPHER_CTX_new());
    if (!m_ctx) {
        printError("Failed to create cipher context.");
        return;
    }
    // Sets only the cipher; key and IV follow with each operation.
    succeeded(EVP_CipherInit_ex(m_ctx.get(), EVP_aes_256_ctr(), nullptr, nullptr, nullptr, 0),
              "Failed to init cipher context.");
}

AesCrypt::~AesCrypt() = default;

bool AesCrypt::setPaddingEnabled(bool enabled) {
    if (!m_ctx) {
        qCritical("m_ctx == nullptr");
        return false;
    }
    // Counter mode needs no full blocks, so the setting does not alter its output.
    return succeeded(EVP_CIPHER_CTX_set_padding(m_ctx.get(), enabled), "Failed to set padding mode.");
}

QByteArray AesCrypt::encrypt(const QByteArray& data, const QByteArray& key) {
    if (!canCipher(data, key, 1))
        return {};
    // A new IV for each message, because counter mode must not use the same pair of key and IV
    // twice.
    const QByteArray iv = generateIvs(1);
    QByteArray result(IvSize + data.size(), Qt::Uninitialized);
    if (iv.isEmpty() || !encrypt(data, key, iv.constData(), result.data()))
        return {};
    return result;
}

// The caller provides IvSize bytes at iv and room for IvSize + data.size() bytes at output, and
// must not repeat an IV under one key.
bool AesCrypt::encrypt(QByteArrayView data, const QByteArray& key, const char* iv, char* output) {
    if (!canCipher(data, key, 1))
        return false;
    std::memcpy(output, iv, IvSize);
    return cipher(data.data(), data.size(), key, iv, output + IvSize, true);
}

QByteArray AesCrypt::decrypt(const QByteArray& data, const QByteArray& key) {
    // The input must at least hold the IV. The result is shorter than the input by just that.
    if (!canCipher(data, key, IvSize))
        return {};
    QByteArray result(data.size() - IvSize, Qt::Uninitialized);
    const char* const iv = data.constData();
    if (!cipher(iv + IvSize, result.size(), key, iv, result.data(), false))
        return {};
    return result;
}

QByteArray AesCrypt::generateIvs(int count) {
    // The IVs lie end to end, the second starting at byte IvSize. Widening count first keeps the
    // product from overflowing an int.
    return randomBytes(qsizetype(count) * IvSize, "Failed to generate IV");
}

QByteArray AesCrypt::generateCryptKey() {
    return randomBytes(KeySize, "Failed to generate crypt key.");
}

bool AesCrypt::canCipher(QByteArrayView data, const QByteArray& key, qsizetype minimumSize) const {
    if (!m_ctx) {
        qCritical("m_ctx == nullptr");
        return false;
    }
    if (key.size() != KeySize) {
        qCritical("Invalid crypt key size.");
        return false;
    }
    if (data.size() < minimumSize) {
        qCritical("Insufficient input data");
        return false;
    }
    return true;
}

// In counter mode the output is as long as the input, so the finish never adds bytes.
bool AesCrypt::cipher(const char* input, qsizetype size, const QByteArray& key, const char* iv, char* output,
                      bool encrypting) {
    int updated = 0;
    int finished = 0;
    // The null cipher keeps the one set in the constructor, while key, IV and direction are new
    // and the counter starts afresh. The chain stops at the first failure, so one operation logs
    // one error at most.
    return succeeded(EVP_CipherInit_ex(m_ctx.get(), nullptr, nullptr, bytes(key.constData()), bytes(iv),
                                       encrypting),
                     "Failed to init context with key and IV.") &&
           succeeded(EVP_CipherUpdate(m_ctx.get(), bytes(output), &updated, bytes(input), int(size)),
                     "Failed to process data.") &&
           succeeded(EVP_CipherFinal_ex(m_ctx.get(), bytes(output) + updated, &finished),
                     "Failed to pad data.");
}
