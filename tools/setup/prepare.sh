# Sourced by ./play and ./test. Makes sure that the .NET SDK and the system's own libraries are there.

# Invariant: by itself .NET ends at once where the system's library for languages (ICU) is missing.
export DOTNET_CLI_TELEMETRY_OPTOUT=1 DOTNET_NOLOGO=1 DOTNET_SYSTEM_GLOBALIZATION_INVARIANT=1

if ! dotnet --version >/dev/null 2>&1; then # global.json says which one
  echo "Zentor needs the .NET SDK 10: https://dotnet.microsoft.com/download" >&2
  exit 1
fi
if [[ $(dotnet --list-runtimes) != *"Microsoft.AspNetCore.App 10."* ]]; then # Arch and its relatives have it in a package of its own
  echo "Zentor needs ASP.NET Core 10 beside the .NET SDK. On Arch: sudo pacman -S aspnet-runtime" >&2
  exit 1
fi

# need PACKAGE...: installs what is missing on Debian and its relatives; elsewhere the libraries count as given.
need() {
  dpkg-query -W dpkg >/dev/null 2>&1 || return 0 # others may have the program, but not the packages
  local missing=() package
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return 0
  echo "Installing ${missing[*]}"
  local root=sudo # it asks for the password
  [ "$(id -u)" -ne 0 ] || root=
  # A foreign source that can't be read, with an old key for example, keeps nobody from the others.
  $root sh -c 'apt-get update -qq; DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "$@"' - "${missing[@]}" >/dev/null || {
    echo "Could not install them. Please try as root: apt-get install ${missing[*]}" >&2
    exit 1
  }
}
