/*
 * Defines the messages of the input validators, each as one table that pairs ten languages with a
 * translation. The tables share no code: a validator picks one, fills in its numbers and hands the
 * result to the user interface. InputValidatorsTest compares results with literal copies of
 * several English and German texts, so a rewording here must be repeated there. The constants hold
 * strings built at program start, in an order that C++ leaves open between source files, so the
 * initialiser of a static object in another file must not read them.
 */
#include "ValidatorTexts.h"

using namespace Qt::StringLiterals;

// %1 is the smallest allowed length. The wording has no singular form: an empty port number, which
// needs one character, gives "Must be at least 1 characters". Each translation needs its own %1,
// or the number is lost in that language.
const Tr ValidatorTexts::tooShort({
    {Tr::English, u"Must be at least %1 characters"_s},
    {Tr::German, u"Muss mindestens %1 Zeichen enthalten"_s},
    {Tr::Spanish, u"Debe tener al menos %1 caracteres"_s},
    {Tr::French, u"Doit contenir au moins %1 caractères"_s},
    {Tr::Hungarian, u"Legalább %1 karakterből kell állnia"_s},
    {Tr::Romanian, u"Trebuie să aibă cel puțin %1 caractere"_s},
    {Tr::Russian, u"Должно быть не менее %1 символов"_s},
    {Tr::Turkish, u"En az %1 karakter olmalıdır"_s},
    {Tr::Ukrainian, u"Має бути не менше %1 символів"_s},
    {Tr::Chinese, u"必须至少包含%1个字符"_s},
});

// %1 is the largest allowed length. The limit belongs to the validator and not to the text: the
// port number 123456 gives "Must be max 5 characters long", while a password of 129 letters gives
// the same sentence with 128.
const Tr ValidatorTexts::tooLong({
    {Tr::English, u"Must be max %1 characters long"_s},
    {Tr::German, u"Darf höchstens %1 Zeichen lang sein"_s},
    {Tr::Spanish, u"Debe tener como máximo %1 caracteres"_s},
    {Tr::French, u"Doit contenir au maximum %1 caractères"_s},
    {Tr::Hungarian, u"Legfeljebb %1 karakter hosszú lehet"_s},
    {Tr::Romanian, u"Trebuie să aibă maximum %1 caractere"_s},
    {Tr::Russian, u"Должно быть не более %1 символов"_s},
    {Tr::Turkish, u"En fazla %1 karakter uzunluğunda olmalıdır"_s},
    {Tr::Ukrainian, u"Має бути максимум %1 символів"_s},
    {Tr::Chinese, u"最多包含%1个字符"_s},
});

// Tells the rule before anything is wrong, unlike the two texts above. %1 is the lower and %2 the
// upper bound, in this order in each language. For port numbers it becomes "Field must be between
// 1 and 5 characters long", which counts digits and says nothing about the value.
const Tr ValidatorTexts::lengthRequirement({
    {Tr::English, u"Field must be between %1 and %2 characters long"_s},
    {Tr::German, u"Das Feld muss zwischen %1 und %2 Zeichen lang sein"_s},
    {Tr::Spanish, u"El campo debe tener entre %1 y %2 caracteres"_s},
    {Tr::French, u"Le champ doit contenir entre %1 et %2 caractères"_s},
    {Tr::Hungarian, u"A mező hossza %1 és %2 karakter között kell legyen"_s},
    {Tr::Romanian, u"Câmpul trebuie să aibă între %1 și %2 de caractere"_s},
    {Tr::Russian, u"Поле должно иметь длину от %1 до %2 символов"_s},
    {Tr::Turkish, u"Alanın uzunluğu %1 ile %2 karakter arasında olmalıdır"_s},
    {Tr::Ukrainian, u"Поле має мати довжину від %1 до %2 символів"_s},
    {Tr::Chinese, u"字段长度必须介于 %1 到 %2 个字符之间"_s},
});

const Tr ValidatorTexts::invalidEmailAddress({
    {Tr::English, u"Invalid email address format"_s},
    {Tr::German, u"Ungültiges E-Mail-Format"_s},
    {Tr::Spanish, u"Formato de correo electrónico no válido"_s},
    {Tr::French, u"Format d’adresse e-mail invalide"_s},
    {Tr::Hungarian, u"Érvénytelen e-mail cím formátum"_s},
    {Tr::Romanian, u"Format de adresă de e-mail invalid"_s},
    {Tr::Russian, u"Неверный формат адреса электронной почты"_s},
    {Tr::Turkish, u"Geçersiz e-posta adresi formatı"_s},
    {Tr::Ukrainian, u"Неправильний формат адреси електронної пошти"_s},
    {Tr::Chinese, u"无效的电子邮件地址格式"_s},
});

// Goes before the texts about dots when several rules are broken: "a b..c" has a space and a
// double dot, and the user reads this one.
const Tr ValidatorTexts::invalidHostNameCharacter({
    {Tr::English, u"Use only letters, numbers, dashes and dots in the host name"_s},
    {Tr::German, u"Verwenden Sie im Hostnamen nur Buchstaben, Zahlen, Bindestriche und Punkte"_s},
    {Tr::Spanish, u"Use solo letras, números, guiones y puntos en el nombre de host"_s},
    {Tr::French,
     u"Utilisez uniquement des lettres, des chiffres, des tirets et des points dans le nom d’hôte"_s},
    {Tr::Hungarian, u"A gazdanévben csak betűk, számok, kötőjelek és pontok használhatók"_s},
    {Tr::Romanian, u"Folosiți doar litere, cifre, cratime și puncte în numele gazdei"_s},
    {Tr::Russian, u"Используйте только буквы, цифры, дефисы и точки в имени хоста"_s},
    {Tr::Turkish, u"Ana bilgisayar adında yalnızca harfler, rakamlar, tireler ve noktalar kullanın"_s},
    {Tr::Ukrainian, u"Використовуйте в імені хоста лише літери, цифри, дефіси та крапки"_s},
    {Tr::Chinese, u"主机名中只能使用字母、数字、连字符和点"_s},
});

// Goes before the text about a leading dot: ".a..b" breaks both rules and gets this one. The
// validator has then already merged the dots, so the message describes what was typed and not the
// text ".a.b" that is left.
const Tr ValidatorTexts::consecutiveDots({
    {Tr::English, u"Multiple consecutive dots are not allowed in the host name"_s},
    {Tr::German, u"Mehrere aufeinanderfolgende Punkte sind im Hostnamen nicht erlaubt"_s},
    {Tr::Spanish, u"No se permiten varios puntos consecutivos en el nombre de host"_s},
    {Tr::French, u"Les points consécutifs multiples ne sont pas autorisés dans le nom d’hôte"_s},
    {Tr::Hungarian, u"Több egymást követő pont nem engedélyezett a gazdanévben"_s},
    {Tr::Romanian, u"Nu sunt permise mai multe puncte consecutive în numele gazdei"_s},
    {Tr::Russian, u"Несколько последовательных точек не допускаются в имени хоста"_s},
    {Tr::Turkish, u"Ana bilgisayar adında ardışık birden fazla nokta kullanılamaz"_s},
    {Tr::Ukrainian, u"Кілька послідовних крапок не дозволені в імені хоста"_s},
    {Tr::Chinese, u"主机名中不允许出现多个连续的点"_s},
});

// A host name of a single dot both begins and ends with one. It gets this text and not the next,
// so the user sees one message at a time.
const Tr ValidatorTexts::leadingDot({
    {Tr::English, u"Dots at the beginning of the host name are not allowed"_s},
    {Tr::German, u"Punkte am Anfang des Hostnamens sind nicht erlaubt"_s},
    {Tr::Spanish, u"No se permiten puntos al principio del nombre de host"_s},
    {Tr::French, u"Les points au début du nom d’hôte ne sont pas autorisés"_s},
    {Tr::Hungarian, u"Pontok nem állhatnak a gazdanév elején"_s},
    {Tr::Romanian, u"Punctele la începutul numelui gazdei nu sunt permise"_s},
    {Tr::Russian, u"Точки в начале имени хоста не допускаются"_s},
    {Tr::Turkish, u"Ana bilgisayar adının başında nokta kullanılamaz"_s},
    {Tr::Ukrainian, u"Крапки на початку імені хоста не дозволені"_s},
    {Tr::Chinese, u"主机名开头不允许使用点"_s},
});

// Reported for "a.", whose dot stays in the text. Unlike a doubled dot, a dot at either end is
// left for the user to remove.
const Tr ValidatorTexts::trailingDot({
    {Tr::English, u"Dots at the end of the host name are not allowed"_s},
    {Tr::German, u"Punkte am Ende des Hostnamens sind nicht erlaubt"_s},
    {Tr::Spanish, u"No se permiten puntos al final del nombre de host"_s},
    {Tr::French, u"Les points à la fin du nom d’hôte ne sont pas autorisés"_s},
    {Tr::Hungarian, u"Pontok nem állhatnak a gazdanév végén"_s},
    {Tr::Romanian, u"Punctele la sfârșitul numelui gazdei nu sunt permise"_s},
    {Tr::Russian, u"Точки в конце имени хоста не допускаются"_s},
    {Tr::Turkish, u"Ana bilgisayar adının sonunda nokta kullanılamaz"_s},
    {Tr::Ukrainian, u"Крапки в кінці імені хоста не дозволені"_s},
    {Tr::Chinese, u"主机名末尾不允许使用点"_s},
});

// Appears when something other than a digit was typed, even if a good number remains: "-8a" is
// reduced to "8" and still gets this text, so that the user notices the change.
const Tr ValidatorTexts::numbersOnly({
    {Tr::English, u"Use numbers only"_s},
    {Tr::German, u"Verwenden Sie nur Zahlen"_s},
    {Tr::Spanish, u"Use solo números"_s},
    {Tr::French, u"Utilisez uniquement des nombres"_s},
    {Tr::Hungarian, u"Csak számokat használjon"_s},
    {Tr::Romanian, u"Folosiți doar numere"_s},
    {Tr::Russian, u"Используйте только числа"_s},
    {Tr::Turkish, u"Yalnızca sayılar kullanın"_s},
    {Tr::Ukrainian, u"Використовуйте лише числа"_s},
    {Tr::Chinese, u"仅使用数字"_s},
});

// The bounds are written into each translation and not passed as %1 and %2, so another range means
// editing ten lines. 0 and 65536 get this text. 123456 is out of range too, but its six digits are
// reported as too long instead.
const Tr ValidatorTexts::portNumberRange({
    {Tr::English, u"The port number must be between 1 and 65535"_s},
    {Tr::German, u"Die Portnummer muss zwischen 1 und 65535 liegen"_s},
    {Tr::Spanish, u"El número de puerto debe estar entre 1 y 65535"_s},
    {Tr::French, u"Le numéro de port doit être compris entre 1 et 65535"_s},
    {Tr::Hungarian, u"A portszámnak 1 és 65535 között kell lennie"_s},
    {Tr::Romanian, u"Numărul portului trebuie să fie între 1 și 65535"_s},
    {Tr::Russian, u"Номер порта должен быть от 1 до 65535"_s},
    {Tr::Turkish, u"Port numarası 1 ile 65535 arasında olmalıdır"_s},
    {Tr::Ukrainian, u"Номер порту має бути від 1 до 65535"_s},
    {Tr::Chinese, u"端口号必须在 1 到 65535 之间"_s},
});

// Used for user names. A space counts as not printable here, in line with isPrintableAscii: "Carol
// 7" gets this text just as "André" does, and the offending character is dropped from the name.
const Tr ValidatorTexts::asciiOnly({
    {Tr::English, u"Use ASCII printable characters only"_s},
    {Tr::German, u"Verwenden Sie nur druckbare ASCII-Zeichen"_s},
    {Tr::Spanish, u"Use solo caracteres ASCII imprimibles"_s},
    {Tr::French, u"Utilisez uniquement des caractères ASCII imprimables"_s},
    {Tr::Hungarian, u"Csak nyomtatható ASCII karaktereket használjon"_s},
    {Tr::Romanian, u"Folosiți doar caractere ASCII imprimabile"_s},
    {Tr::Russian, u"Используйте только печатные ASCII-символы"_s},
    {Tr::Turkish, u"Yalnızca yazdırılabilir ASCII karakterleri kullanın"_s},
    {Tr::Ukrainian, u"Використовуйте лише друковані ASCII-символи"_s},
    {Tr::Chinese, u"仅使用可打印的 ASCII 字符"_s},
});

// A requirement shown in advance, with the smallest length as %1 and the largest as %2. With the
// bounds 1 and 128 the German text contains "1 bis 128 Zeichen", which the tests look for, so the
// placeholders and the word after them belong together.
const Tr ValidatorTexts::userNameRequirement({
    {Tr::English,
     u"The username must be unique, %1 to %2 characters long, and contain only printable ASCII characters"_s},
    {Tr::German,
     u"Der Benutzername muss eindeutig sein, %1 bis %2 Zeichen lang und darf nur druckbare ASCII-Zeichen enthalten"_s},
    {Tr::Spanish,
     u"El nombre de usuario debe ser único, tener entre %1 y %2 caracteres y contener solo caracteres ASCII imprimibles"_s},
    {Tr::French,
     u"Le nom d’utilisateur doit être unique, comporter entre %1 et %2 caractères et ne contenir que des caractères ASCII imprimables"_s},
    {Tr::Hungarian,
     u"A felhasználónévnek egyedinek kell lennie, %1–%2 karakter hosszúságú, és csak nyomtatható ASCII karaktereket tartalmazhat"_s},
    {Tr::Romanian,
     u"Numele de utilizator trebuie să fie unic, să aibă între %1 și %2 de caractere și să conțină doar caractere ASCII imprimabile"_s},
    {Tr::Russian,
     u"Имя пользователя должно быть уникальным, длиной от %1 до %2 символов и содержать только печатные символы ASCII"_s},
    {Tr::Turkish,
     u"Kullanıcı adı benzersiz olmalı, %1–%2 karakter uzunluğunda olmalı ve yalnızca yazdırılabilir ASCII karakterleri içermelidir"_s},
    {Tr::Ukrainian,
     u"Ім’я користувача має бути унікальним, довжиною від %1 до %2 символів і містити лише друковані ASCII-символи"_s},
    {Tr::Chinese, u"用户名必须唯一，长度为 %1 到 %2 个字符，并且只能包含可打印的 ASCII 字符"_s},
});

// Refuses a password under the full check, for example "abc def" because of the space or "äöü"
// because of the letters. The check by length alone accepts such characters and does not show this
// text.
const Tr ValidatorTexts::invalidPasswordCharacter({
    {Tr::English, u"Use Latin letters, numbers, and special characters"_s},
    {Tr::German, u"Verwenden Sie lateinische Buchstaben, Zahlen und Sonderzeichen"_s},
    {Tr::Spanish, u"Utilice letras latinas, números y caracteres especiales"_s},
    {Tr::French, u"Utilisez des lettres latines, des chiffres et des caractères spéciaux"_s},
    {Tr::Hungarian, u"Használjon latin betűket, számokat és speciális karaktereket"_s},
    {Tr::Romanian, u"Folosiți litere latine, cifre și caractere speciale"_s},
    {Tr::Russian, u"Используйте латинские буквы, цифры и специальные символы"_s},
    {Tr::Turkish, u"Latin harfler, rakamlar ve özel karakterler kullanın"_s},
    {Tr::Ukrainian, u"Використовуйте латинські літери, цифри та спеціальні символи"_s},
    {Tr::Chinese, u"使用拉丁字母、数字和特殊字符"_s},
});

// The label before one of the six grades below. The colon and the space are not part of it: the
// finished message reads "Strength: Very weak", or "Stärke: Sehr schwach" in German. In languages
// with gender the grades agree with this noun, as in "Robustez" and "Media" or "Надежность" and
// "Слабая", so another noun may need other endings below.
const Tr ValidatorTexts::strength({
    {Tr::English, u"Strength"_s},
    {Tr::German, u"Stärke"_s},
    {Tr::Spanish, u"Robustez"_s},
    {Tr::French, u"Solidité"_s},
    {Tr::Hungarian, u"Erősség"_s},
    {Tr::Romanian, u"Tăria"_s},
    {Tr::Russian, u"Надежность"_s},
    {Tr::Turkish, u"Güç"_s},
    {Tr::Ukrainian, u"Надійність"_s},
    {Tr::Chinese, u"强度"_s},
});

// The first sentence is a condition, with %1 and %2 as bounds. The second is advice in the English
// text: "aaaa" has no mix at all and is still accepted, only with a low grade.
const Tr ValidatorTexts::passwordRequirement({
    {Tr::English,
     u"Password must be between %1 and %2 characters long. It should contain a mix of upper and lower case Latin letters, numbers, and special characters."_s},
    {Tr::German,
     u"Das Passwort muss zwischen %1 und %2 Zeichen lang sein. Es sollte eine Kombination aus Groß- und Kleinbuchstaben, Zahlen und Sonderzeichen enthalten."_s},
    {Tr::Spanish,
     u"La contraseña debe tener entre %1 y %2 caracteres. Debe contener una combinación de letras latinas mayúsculas y minúsculas, números y caracteres especiales."_s},
    {Tr::French,
     u"Le mot de passe doit contenir entre %1 et %2 caractères. Il doit inclure une combinaison de lettres latines majuscules et minuscules, de chiffres et de caractères spéciaux."_s},
    {Tr::Hungarian,
     u"A jelszó hossza %1 és %2 karakter között kell legyen. Tartalmaznia kell nagy- és kisbetűs latin betűket, számokat és speciális karaktereket."_s},
    {Tr::Romanian,
     u"Parola trebuie să aibă între %1 și %2 de caractere. Trebuie să conțină o combinație de litere latine mari și mici, cifre și caractere speciale."_s},
    {Tr::Russian,
     u"Пароль должен быть от %1 до %2 символов. Он должен содержать комбинацию латинских букв верхнего и нижнего регистра, цифр и специальных символов."_s},
    {Tr::Turkish,
     u"Parola %1 ile %2 karakter uzunluğunda olmalıdır. Büyük ve küçük Latin harfleri, sayılar ve özel karakterlerin karışımını içermelidir."_s},
    {Tr::Ukrainian,
     u"Пароль має містити від %1 до %2 символів. Він повинен містити комбінацію латинських літер верхнього та нижнього регістру, цифр та спеціальних символів."_s},
    {Tr::Chinese, u"密码长度必须为 %1 到 %2 个字符。应包含大小写拉丁字母、数字和特殊字符的组合。"_s},
});

// By its wording the lowest of the six grades, which follow from here in rising order. The
// password table in InputValidatorsTest has a row for each of the other five but none for this
// one.
const Tr ValidatorTexts::unacceptablyWeak({
    {Tr::English, u"Unacceptably weak"_s},
    {Tr::German, u"Unakzeptabel schwach"_s},
    {Tr::Spanish, u"Inaceptablemente débil"_s},
    {Tr::French, u"Faible inacceptable"_s},
    {Tr::Hungarian, u"Elfogadhatatlanul gyenge"_s},
    {Tr::Romanian, u"Inacceptabil de slabă"_s},
    {Tr::Russian, u"Неприемлемо слабая"_s},
    {Tr::Turkish, u"Kabul edilemez derecede zayıf"_s},
    {Tr::Ukrainian, u"Неприйнятно слабка"_s},
    {Tr::Chinese, u"弱到无法接受"_s},
});

// Length alone does not lift a password out of this grade: 64 times "a" followed by 64 times "b"
// is graded like "aaaa".
const Tr ValidatorTexts::veryWeak({
    {Tr::English, u"Very weak"_s},
    {Tr::German, u"Sehr schwach"_s},
    {Tr::Spanish, u"Muy débil"_s},
    {Tr::French, u"Très faible"_s},
    {Tr::Hungarian, u"Nagyon gyenge"_s},
    {Tr::Romanian, u"Foarte slabă"_s},
    {Tr::Russian, u"Очень слабая"_s},
    {Tr::Turkish, u"Çok zayıf"_s},
    {Tr::Ukrainian, u"Дуже слабка"_s},
    {Tr::Chinese, u"非常弱"_s},
});

// The tests place a password of exactly 30 bits here, so that value belongs to this grade and not
// to the one below.
const Tr ValidatorTexts::weak({
    {Tr::English, u"Weak"_s},
    {Tr::German, u"Schwach"_s},
    {Tr::Spanish, u"Débil"_s},
    {Tr::French, u"Faible"_s},
    {Tr::Hungarian, u"Gyenge"_s},
    {Tr::Romanian, u"Slabă"_s},
    {Tr::Russian, u"Слабая"_s},
    {Tr::Turkish, u"Zayıf"_s},
    {Tr::Ukrainian, u"Слабка"_s},
    {Tr::Chinese, u"弱"_s},
});

// The middle grade, reached in the tests by "abcde12345". Several languages use a word for
// "average" here, in the gender of the label.
const Tr ValidatorTexts::moderate({
    {Tr::English, u"Moderate"_s},
    {Tr::German, u"Mittel"_s},
    {Tr::Spanish, u"Media"_s},
    {Tr::French, u"Moyenne"_s},
    {Tr::Hungarian, u"Közepes"_s},
    {Tr::Romanian, u"Medie"_s},
    {Tr::Russian, u"Средняя"_s},
    {Tr::Turkish, u"Orta"_s},
    {Tr::Ukrainian, u"Середня"_s},
    {Tr::Chinese, u"中等"_s},
});

// Fourteen different lower case letters reach this grade in the tests, so a password of one kind
// of character can still be strong if it is long and varied.
const Tr ValidatorTexts::strong({
    {Tr::English, u"Strong"_s},
    {Tr::German, u"Stark"_s},
    {Tr::Spanish, u"Fuerte"_s},
    {Tr::French, u"Forte"_s},
    {Tr::Hungarian, u"Erős"_s},
    {Tr::Romanian, u"Puternică"_s},
    {Tr::Russian, u"Сильная"_s},
    {Tr::Turkish, u"Güçlü"_s},
    {Tr::Ukrainian, u"Сильна"_s},
    {Tr::Chinese, u"强"_s},
});

// The top grade. "abcABC123!$%" gets it with twelve characters of four kinds, while fourteen lower
// case letters stay one grade below: variety can outweigh length.
const Tr ValidatorTexts::veryStrong({
    {Tr::English, u"Very strong"_s},
    {Tr::German, u"Sehr stark"_s},
    {Tr::Spanish, u"Muy fuerte"_s},
    {Tr::French, u"Très forte"_s},
    {Tr::Hungarian, u"Nagyon erős"_s},
    {Tr::Romanian, u"Foarte puternică"_s},
    {Tr::Russian, u"Очень сильная"_s},
    {Tr::Turkish, u"Çok güçlü"_s},
    {Tr::Ukrainian, u"Дуже сильна"_s},
    {Tr::Chinese, u"非常强"_s},
});
